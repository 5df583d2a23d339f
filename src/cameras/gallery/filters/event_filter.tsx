/*
 * Narrows the files by the severity and the category of their events. The options are gathered
 * from the entries themselves, and each press on a chip reports the state it wants through onKeep.
 * The choices live with the caller in Filters, which the sheet, the button and the banner all
 * read, so they agree without state of their own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, Chip, SectionTitle, Sheet, Text, UI_GLYPHS } from '@/kit';

import type { CameraFileEntry } from '../entries';
import { FilterBanner } from './filter_banner';
import { FilterButton } from './filter_button';
import { chosenEvents, eventOptions, type EventTrait, type Filters } from './rules';

interface EventFilterProps {
  /** All of them, not only those that show. */
  entries: readonly CameraFileEntry[];
  filters: Filters;
  /**
   * Gets the state that is wanted, not a request to switch: true adds the key to its trait, false
   * takes it out.
   */
  onKeep: (trait: EventTrait, key: string, wanted: boolean) => void;
  onReset: () => void;
}

/**
 * The order of the sections in the sheet. Each trait is also the name of a list in Filters, which
 * lets Options look up the choices by it.
 */
const TRAITS = [
  { trait: 'severity', title: 'Severity' },
  { trait: 'category', title: 'Category' },
] as const;

/** A button of the header, and the sheet that it opens. */
export function EventFilter({ entries, filters, onKeep, onReset }: EventFilterProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  // One choice in either list is enough to mark the button and to enable the reset.
  const active = filters.category.length + filters.severity.length > 0;
  return (
    <>
      <FilterButton
        glyph={UI_GLYPHS.filter}
        label="Filter by event type"
        active={active}
        onPress={() => setOpen(true)}
      />
      <Sheet
        visible={open}
        title={t('Filter by event type')}
        onClose={() => setOpen(false)}
        // Always there: a sheet that grew at the first choice would move the others away from the finger.
        footer={<Button title={t('Reset')} variant="secondary" block disabled={!active} onPress={onReset} />}
      >
        <Options entries={entries} filters={filters} onKeep={onKeep} />
      </Sheet>
    </>
  );
}

export function EventBanner({ entries, filters, onReset }: Omit<EventFilterProps, 'onKeep'>) {
  // Severities come before categories, joined by commas. With nothing chosen this is an empty
  // string, and no banner is drawn. A chosen key that no entry has any longer is still named, by
  // the key itself.
  const chosen = chosenEvents(entries, filters);
  if (!chosen) return null;
  return <FilterBanner glyph={UI_GLYPHS.filter} text={chosen} clear="Reset" onClear={onReset} />;
}

function Options({ entries, filters, onKeep }: Omit<EventFilterProps, 'onReset'>) {
  const t = useT();
  // The counts come from all entries given, so they do not shrink as choices are made. A trait
  // that no file has loses its section, title included; if both are missing, the note below stands
  // in their place.
  const sections = TRAITS.map((section) => ({ ...section, options: eventOptions(entries, section.trait) })).filter(
    ({ options }) => options.length,
  );
  if (!sections.length) {
    return (
      <Text tone="quiet" style={styles.none}>
        {t('No event metadata yet')}
      </Text>
    );
  }
  return sections.map(({ trait, title, options }) => (
    <View key={trait}>
      <SectionTitle title={t(title)} />
      <View style={styles.options}>
        {options.map(({ key, label, color, count }) => {
          // Read from the filters at each drawing, so a chip changes its look only once the caller
          // has taken the choice over.
          const chosen = filters[trait].includes(key);
          const turn = () => onKeep(trait, key, !chosen);
          return <Chip key={key} variant="tile" title={label} {...{ color, count, chosen }} onPress={turn} />;
        })}
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  none: { textAlign: 'center', padding: 24 },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
