/** How the records of a list are read, edited and deleted. */
import { useRef, useState, type ReactNode } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST, type FailureTexts } from '@/core/server/failure_texts';
import type { LoadKey } from '@/core/state/current';
import { useLoad, type Loaded } from '@/core/state/load';
import { isSame } from '@/core/state/likeness';
import type { Together } from '@/core/state/merging';
import { changeRecord, recordMaker, removeRecord } from '@/core/state/record_writes';
import { thisAccount } from '@/core/state/soon';
import { agreeToUndo, useWrite, type Agree } from '@/core/state/write';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { useTones } from '../look/tones';
import { Editor } from '../sheets/editor';

/** What a record is called, on its card and in questions about it. */
export const nameOf = ({ id, name }: { id: number; name: string }) => name || `#${id}`;

/** One to choose from. */
export const optionOf = (record: { id: number; name: string }) => ({ value: record.id, name: nameOf(record) });

interface RecordsOptions<Row, Outcome> {
  /**
   * Reads again, right before a record is changed and after a lost answer. It finds the record of the id wherever that is
   * listed, and without an id the newest ones. Default: the whole list anew.
   */
  reread: (id?: number) => Promise<readonly Row[]>;
  /** Of the screen, and so of its alerts; shown as given, as is the question before a deletion. */
  title: string;
  question: string;
  /** Of the button that goes on with it; default "Delete". */
  accept?: string;
  /** `agree` asks about what comes out only then. */
  remove: (id: number, agree: Agree) => Promise<Outcome>;
  /** What a record is called. */
  called: (row: Row) => string;
  /** What the question before a deletion says; default the name alone. */
  asks?: (name: string) => string;
  /** What to tell where the server answered a deletion and kept the record. */
  whyKept?: (outcome: Outcome) => { title: string; text: string } | undefined;
  /** What a failed deletion is called. */
  failure?: FailureTexts;
  onRemoved?: () => void;
}

/** An open editor, as its list sees it. */
export interface Editing<Row extends { id: number }> {
  /** As it was listed; none for a new record. */
  row?: Row;
  /** See the list's own. */
  reread: (id?: number) => Promise<readonly Row[]>;
  /**
   * What was there when the editor opened: a new record that got no answer is looked for among the others. Left out while
   * the list is on its way, which may lack the one that was made last.
   */
  listed?: readonly Row[];
  screenTitle: string;
  /** What a record is called. */
  called?: (row: Row) => string;
  /** Left out where a write makes the list come again by itself. */
  onSent?: () => void;
  onStored: (changes: Partial<Row>) => void;
  onDelete?: () => void;
  onClose: () => void;
}

interface ListOptions<Row> {
  /** What the list depends on besides the account; null while that is not known yet. */
  key?: LoadKey;
  /** One that a search narrows needs a `reread` without it. */
  list: () => Promise<Row[]>;
}

export function useRecords<Row extends { id: number }, Outcome>({
  key = 0,
  list,
  ...options
}: ListOptions<Row> &
  Partial<Pick<RecordsOptions<Row, Outcome>, 'reread'>> &
  Omit<RecordsOptions<Row, Outcome>, 'reread'>) {
  const loaded = useLoad(key, list);
  return { loaded, ...useRecordsIn(loaded, { reread: list, ...options }) };
}

/** The same for a list that is read elsewhere, such as one of `usePages`. */
export function useRecordsIn<Row extends { id: number }, Outcome>(
  loaded: Omit<Loaded<readonly Row[]>, 'loading'>,
  options: RecordsOptions<Row, Outcome>,
) {
  const { title, question, accept, remove, reread, called, asks = (name) => name, whyKept, failure } = options;
  const t = useT();
  const { write } = useWrite({ parallel: true });
  const [opened, setOpened] = useState<{ row?: Row; listed?: readonly Row[] }>();
  const open = (row?: Row) => setOpened({ row, listed: listedBy(loaded) });

  const removed = (id: number, outcome: Outcome | undefined) => {
    const kept = outcome === undefined ? undefined : whyKept?.(outcome);
    if (kept) return Alert.alert(kept.title, kept.text);
    loaded.change((rows) => rows.filter((row) => row.id !== id));
    setOpened((last) => (last?.row?.id === id ? undefined : last));
    options.onRemoved?.();
  };
  const askToDelete = (row: Row) =>
    write(
      (agree) =>
        removeRecord(
          () => remove(row.id, agree),
          async () => (await reread(row.id)).some(({ id }) => id === row.id),
        ),
      {
        ask: { title: question, text: asks(called(row)), accept: accept ?? t('Delete'), danger: true },
        key: String(row.id),
        title,
        refused: 'Failed',
        ...failure,
        ended: loaded.reloadQuietly,
        done: (outcome) => removed(row.id, outcome),
      },
    );

  const row = opened?.row;
  const editing: Editing<Row> | undefined = opened && {
    ...opened,
    reread,
    screenTitle: title,
    called,
    onSent: loaded.reload,
    // The list may take long to come again, or fail to. Opened meanwhile as it was, the record would be saved back so.
    onStored: (changes) =>
      loaded.change((rows) => rows.map((other) => (other.id === row?.id ? { ...other, ...changes } : other))),
    onDelete: row && (() => askToDelete(row)),
    onClose: () => setOpened(undefined),
  };
  return {
    editing,
    add: () => open(),
    askToDelete,
    /** What pressing a record's card does. */
    presses: (pressed: Row) => ({
      onPress: () => open(pressed),
      onLongPress: () => askToDelete(pressed),
    }),
  };
}

/** What an editor is given as `listed`. */
export const listedBy = <Row,>({ data, reading, failed }: Pick<Loaded<Row>, 'data' | 'reading' | 'failed'>) =>
  reading || failed ? undefined : data;

interface RecordEditorProps<Row extends { id: number }, Fields> {
  title: string;
  subtitle?: string;
  editing: Editing<Row>;
  changed: boolean;
  /** Why it cannot be saved yet: a text for `t`, told when the user tries. */
  lacking: string | undefined;
  /** What a save sends. Of a record that is there, what the user has left alone goes as it is by then. */
  record: Fields;
  /** See `Merging`. */
  together?: readonly Together<Fields>[];
  /** What a choice is called, for the question before a colleague's is undone. */
  sayChoice?: (choice: Partial<Fields>) => string | undefined;
  lists?: readonly (keyof Fields)[];
  /** Fields of a new record that no update changes: see `recordMaker`. */
  fixed?: readonly (keyof Row)[];
  /** Puts what was typed as the server has it. Done first: after a lost answer, what was sent is looked for. */
  complete?: (record: Fields, agree: Agree) => Promise<Fields>;
  /** `agree` asks about what comes out only then. */
  create: (record: Fields, agree: Agree) => Promise<unknown>;
  /** `now` is the record as it was read right before, but for what the user himself has sent: see `changeRecord`. */
  update: (record: Fields & { id: number }, agree: Agree, now?: Row) => Promise<unknown>;
  /** What its failures are called. */
  failure?: FailureTexts;
  children: ReactNode;
}

export function RecordEditor<Row extends { id: number }, Fields extends Partial<Row>>(
  props: RecordEditorProps<Row, Fields>,
) {
  const {
    editing,
    lacking,
    record,
    together = [],
    sayChoice,
    lists,
    fixed,
    complete,
    create,
    update,
    failure,
    ...editor
  } = props;
  const { row, reread, listed, screenTitle, called, onSent, onStored, onDelete, onClose } = editing;
  const t = useT();
  const { error } = useTones();
  const { write, busy } = useWrite();
  const [was] = useState(record);
  const sent = useRef(new Map<string, unknown[]>());
  const [make] = useState(() => recordMaker(reread, listed, fixed));
  const name = called?.((row ?? { ...record, id: 0 }) as Row) || editor.subtitle || editor.title;

  const store = async (agree: Agree) => {
    const stays = thisAccount();
    const edited = complete ? await complete(record, agree) : record;
    stays();
    if (!row) {
      await make(
        edited,
        (fields) => create(fields, agree),
        (late) => update(late, agree),
      );
      return edited;
    }
    let now: Row | undefined;
    const read = async () => {
      now = (await reread(row.id)).find(({ id }) => id === row.id);
      return now && within(now, row, was);
    };
    const send = (fields: Fields, _: Partial<Fields>, theirs: Partial<Fields>) =>
      update({ ...fields, id: row.id }, agree, now && { ...now, ...theirs });
    const undo = agreeToUndo(agree, t, name, sayChoice);
    return changeRecord<Fields>({ of: row.id, was, edited, read, send, sent: sent.current, together, undo, lists });
  };
  const save = () => {
    if (lacking) return Alert.alert(screenTitle, t(lacking));
    write(store, {
      title: screenTitle,
      about: name,
      refused: 'Failed',
      unreachable: row ? undefined : MAY_EXIST,
      ...failure,
      ended: onSent,
      done: onStored,
      back: onClose,
    });
  };

  return (
    <Editor
      {...editor}
      about={name}
      saving={busy}
      onSave={save}
      onClose={onClose}
      actions={
        onDelete && <IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={onDelete} />
      }
    />
  );
}

/**
 * Of a row, what the editor sends. What is as it was listed counts as the editor began with it, which may write it in
 * another way; so does what no row holds, such as a new password.
 */
function within<Row extends object, Fields extends object>(now: Row, opened: Row, was: Fields): Partial<Fields> {
  const [there, before] = [now, opened] as Record<string, unknown>[];
  const isAsListed = (name: string) => isSame(there?.[name], before?.[name]);
  const fields = Object.entries(was).map(([name, value]) => [name, isAsListed(name) ? value : there?.[name]]);
  return Object.fromEntries(fields) as Partial<Fields>;
}
