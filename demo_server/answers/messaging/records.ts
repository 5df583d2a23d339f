import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';

export const DONE = { success: true, msg: '_OK_', message: '_OK_' };

/** One writer says "on" or "0", the other 1 or 0. */
export const switched = (value: string | undefined) => (value === 'on' || value === '1' ? 1 : 0);

export const idList = (ids: readonly number[]) => ids.map((id) => `${id},`).join('');

/** For what only those may do who manage the account. */
export const managing = (answer: (context: Context) => unknown) => (context: Context) =>
  context.manages ? answer(context) : NO_RIGHT;

/** For what customers share: main users and everybody of the operator's account change it. */
export const administering = (answer: (context: Context) => unknown) => (context: Context) =>
  !context.user || context.account.id === OPERATOR ? answer(context) : NO_RIGHT;

/**
 * Creating, changing and deleting the named records of a form. `read` gives a record's fields, or why it is refused; `old` is
 * what the record was.
 */
export function recordAnswers<Kept extends { id: number; name: string }>(
  form: string,
  all: (context: Context) => Kept[],
  read: (context: Context, old?: Kept) => Omit<Kept, 'id' | 'name'> | string,
  remove = (context: Context, kept: Kept): unknown => {
    all(context).splice(all(context).indexOf(kept), 1);
    return DONE;
  },
  allowed = managing,
): Answers {
  const store = (context: Context, old?: Kept) => {
    const name = context.params.name?.trim();
    const fields = read(context, old);
    if (!name) return refused('_EMPTY_NAME_');
    if (typeof fields === 'string') return refused(fields);
    if (old) Object.assign(old, fields, { name });
    else all(context).push({ ...fields, id: context.world.nextId(), name } as Kept);
    return DONE;
  };
  const onKnown = (work: (context: Context, kept: Kept) => unknown) =>
    allowed((context) => {
      const kept = all(context).find(({ id }) => id === Number(context.params.id));
      return kept ? work(context, kept) : refused('_NOT_FOUND_');
    });
  return {
    [`${form}/new`]: allowed((context) => store(context)),
    [`${form}/update`]: onKnown(store),
    [`${form}/delete`]: onKnown(remove),
  };
}
