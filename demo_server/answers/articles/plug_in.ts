/** How the catalogue's plug-ins list, store and delete. */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';

interface Named {
  id: number;
  name: string;
}

const { compare } = new Intl.Collator('fr');

/** Everybody reads the catalogue; main users and the operator's people change it. */
export const keeping = (answer: (context: Context) => unknown) => (context: Context) =>
  !context.user || context.account.id === OPERATOR ? answer(context) : NO_RIGHT;

/** A page of the rows by name. */
export function listed<Row extends Named>(context: Context, all: readonly Row[], texts: (row: Row) => string[]) {
  const query = context.params.query?.trim().toLowerCase() ?? '';
  const found = all.filter((row) => texts(row).some((text) => text.toLowerCase().includes(query)));
  const { rows, total } = pageOf(
    context,
    found.sort((a, b) => compare(a.name, b.name)),
  );
  return { success: true, totalCount: total, rows };
}

interface PlugIn<Kept extends Named> {
  all: (context: Context) => Kept[];
  /** The fields of a form, or why it is refused. */
  read: (context: Context, old?: Kept) => Omit<Kept, 'id' | 'name'> | string;
  /** Whether a record must stay. */
  keeps: (context: Context, record: Kept) => boolean;
  onRemoved?: (context: Context, record: Kept) => void;
}

/** The answers that store a record. */
export function storing<Kept extends Named>(name: string, { all, read }: PlugIn<Kept>): Answers {
  const store = (context: Context, old?: Kept) => {
    const fields = read(context, old);
    const called = context.params.name?.trim();
    if (!called) return refused('The name is missing.');
    if (typeof fields === 'string') return refused(fields);
    if (old) Object.assign(old, fields, { name: called });
    else all(context).push({ ...fields, id: context.world.nextId(), name: called } as Kept);
    return DONE;
  };
  return {
    [`${name}/new`]: keeping((context) => store(context)),
    [`${name}/update`]: keeping((context) => {
      const old = all(context).find(({ id }) => id === Number(context.params.id));
      return old ? store(context, old) : refused('_NOT_FOUND_');
    }),
  };
}

/** A deletion answers with the list after it. What must stay is still there, and nothing else says so. */
export const removing = <Kept extends Named>(
  { all, keeps, onRemoved }: PlugIn<Kept>,
  list: (context: Context) => unknown,
) =>
  keeping((context) => {
    const records = all(context);
    const record = records.find(({ id }) => id === Number(context.params.id));
    if (record && !keeps(context, record)) {
      records.splice(records.indexOf(record), 1);
      onRemoved?.(context, record);
    }
    return list(context);
  });
