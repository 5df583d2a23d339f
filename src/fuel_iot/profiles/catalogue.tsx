import type { ComponentType, ReactElement } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { nameOf, Pill, Pills, RecordCard, useRecords, type Editing } from '@/kit';

import { IOT_GLYPHS } from '../kit';
import type { Profile } from './profile_form';
import { useWords } from './words';

/** One kind of profiles: what differs between the three. */
export interface Kind<Row extends Profile> {
  label: TextKey;
  color: string;
  list: () => Promise<Row[]>;
  remove: (id: number) => Promise<unknown>;
  /** Where a part is empty, it is left out. `word` writes a value of an enumerated field. */
  details: (profile: Row, word: (value: string) => string) => string[];
  marks: (profile: Row, word: (value: string) => string) => { title: string; color: string }[];
  Form: ComponentType<{ editing: Editing<Row> }>;
}

/** A kind's records, alike for all, so that one page can show any of them. */
export interface Catalogue {
  label: TextKey;
  color: string;
  loaded: Loaded<Profile[]>;
  add(): void;
  card(profile: Profile): ReactElement;
  searched(profile: Profile): string[];
  editor: ReactElement | undefined;
}

export function useCatalogue<Row extends Profile>(kind: Kind<Row>): Catalogue {
  const t = useT();
  const word = useWords();
  const { label, color, list, remove, details, marks, Form } = kind;
  const { loaded, editing, add, presses } = useRecords({
    key: label,
    title: t('Fuel profiles'),
    question: t('Delete the profile'),
    list,
    remove,
    called: nameOf,
  });
  return {
    label,
    color,
    loaded,
    add,
    card: (profile: Row) => (
      <RecordCard
        title={nameOf(profile)}
        subtitle={details(profile, word).filter(Boolean).join(' · ') || '—'}
        sign={{ glyph: IOT_GLYPHS.catalog, color }}
        {...presses(profile)}
      >
        <Pills>
          {marks(profile, word).map((mark, position) => (mark.title ? <Pill key={position} {...mark} /> : null))}
        </Pills>
      </RecordCard>
    ),
    // By the server's words and by those that show.
    searched: (profile: Row) =>
      Object.values(profile).flatMap((value) => (typeof value === 'string' ? [value, word(value)] : String(value))),
    editor: editing && <Form editing={editing} />,
  };
}
