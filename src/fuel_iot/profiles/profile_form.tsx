/** What the forms of the three kinds of profiles share. */
import type { ReactNode } from 'react';

import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import type { Together } from '@/core/state/merging';
import { FormField, numberText, RecordEditor, type Editing, type NumberLimits } from '@/kit';

import { FUEL_ENUMS } from '../api/profiles';
import { readTyped } from '../shared/typed_numbers';
import { useWords } from './words';

export interface Profile {
  id: number;
  name: string;
}

/**
 * The id is left out because no control edits it.
 */
type Name<Row> = Exclude<keyof Row, 'id'> & string;

/** Numbers are texts while they are typed. */
type Draft<Row> = Record<Name<Row>, string | boolean>;

/** The number fields of a kind, with their limits. */
export type Numbers<Row> = Partial<Record<Name<Row>, NumberLimits>>;

/** Gives what each control of the form needs, by the name of its field. */
export function useProfileForm<Row extends Profile>(listed: Row | undefined, blank: Draft<Row>, limits: Numbers<Row>) {
  const word = useWords();
  // A listed profile is turned into texts and a new one starts from `blank`. The same texts later
  // serve as `stored`, against which the typed numbers are read.
  const opened = listed ? draftOf(listed, limits) : blank;
  const { values, set, changed } = useDraft(listed?.id, opened);
  const text = (name: Name<Row>) => ({
    value: String(values[name]),
    onChange: (typed: string) => set(name, typed),
  });
  return {
    values,
    changed,
    limits,
    stored: listed && (opened as Record<string, string>),
    text,
    // The limits are spread into the control, so they bound the typing as well as the reading on
    // save.
    number: (name: Name<Row>) => ({ ...text(name), ...limits[name] }),
    flag: (name: Name<Row>) => ({ value: values[name] === true, onChange: (on: boolean) => set(name, on) }),
    choice: (name: Name<Row> & keyof typeof FUEL_ENUMS) => ({
      ...text(name),
      options: FUEL_ENUMS[name].map((value) => ({ value: String(value), name: word(value) })),
      // One that a newer server knows.
      placeholder: word(String(values[name])) || undefined,
    }),
  };
}

/**
 * Only fields named in `limits` become number texts; the others pass unchanged, so a switch stays
 * a boolean.
 */
function draftOf<Row extends Profile>({ id: _, ...fields }: Row, limits: Numbers<Row>) {
  const texts = Object.entries(fields).map(([name, value]) => [name, name in limits ? numberText(value) : value]);
  return Object.fromEntries(texts) as Draft<Row>;
}

interface ProfileEditorProps<Row extends Profile> {
  /** Of a new profile. */
  title: string;
  editing: Editing<Row>;
  form: ReturnType<typeof useProfileForm<Row>>;
  together?: readonly Together<Partial<Row>>[];
  /** What is stored for a number that is blank or 0, where that isn't 0. */
  usual?: Partial<Record<Name<Row>, number>>;
  /**
   * Serves both cases: a new profile is passed with id 0.
   */
  save: (profile: Row) => Promise<unknown>;
  children: ReactNode;
}

/**
 * Turns the draft back into a record on every render and leaves the saving to `RecordEditor`. A
 * missing name is reported before a malformed number.
 */
export function ProfileEditor<Row extends Profile>(props: ProfileEditorProps<Row>) {
  const { title, editing, form, together, usual, save, children } = props;
  const t = useT();
  const { values, changed, limits, stored, text } = form;
  // The trimmed name is both checked and saved, so one made of blanks counts as missing.
  const name = String(values.name).trim();
  const { numbers, malformed } = readTyped(
    values as Record<string, string>,
    limits as Record<string, NumberLimits>,
    stored,
  );
  // `||` treats a blank and a typed 0 alike: with a usual value of 1 both are stored as 1, and
  // without one as 0.
  const read = Object.entries(numbers).map(([field, value]) => [field, value || (usual?.[field as Name<Row>] ?? 0)]);
  // The order matters: `values` still holds the numbers as typed texts and the name untrimmed, so
  // the read ones must come after it.
  const profile = { ...values, ...Object.fromEntries(read), name } as unknown as Partial<Row>;
  return (
    <RecordEditor
      title={editing.row ? t('Edit the profile') : title}
      editing={editing}
      changed={changed}
      lacking={name ? (malformed ? 'Malformed form' : undefined) : 'A name is required.'}
      record={profile}
      together={together}
      create={(fields) => save({ ...fields, id: 0 } as Row)}
      update={(fields) => save(fields as Row)}
    >
      <FormField label="Name" {...text('name' as Name<Row>)} autoCapitalize="sentences" />
      {children}
    </RecordEditor>
  );
}
