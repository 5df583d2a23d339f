/*
 * Lets the user pick a span of days and shows which one is in force. DateMenu turns a choice into
 * a DateFilter and hands it to onChange; DateBanner names that filter and clears it with null. The
 * filter itself lives with the caller.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { fleetNow } from '@/core/time/fleet_clock';
import { PickerSheet, type PickerOption } from '@/kit';
import { useAskMoment } from '@/kit/fields/dates';

import { FILTERING } from '../look';
import { FilterBanner } from './filter_banner';
import { FilterButton } from './filter_button';
import { computePreset, customRange, PRESETS, type DateFilter } from './rules';

interface DateFilterProps {
  filter: DateFilter | null;
  onChange: (filter: DateFilter | null) => void;
}

/**
 * Apart from "custom", the values go to computePreset as they are. "all" is no preset, so it
 * yields null, which is the same as no filter.
 */
const CHOICES: readonly PickerOption<string>[] = [
  { value: 'all', label: 'All dates' },
  ...PRESETS,
  { value: 'custom', label: 'Custom range' },
];

/** A button of the header, and the menu that it opens. */
export function DateMenu({ filter, onChange }: DateFilterProps) {
  const t = useT();
  const ask = useAskMoment();
  const [open, setOpen] = useState(false);

  // One reading of the clock serves both questions, so they share the same latest day. Giving up
  // either question leaves the old filter standing. The second day cannot lie before the first,
  // and picking the same day twice covers it from 00:00 to 23:59:59.999.
  const choose = async (key: string) => {
    const now = fleetNow();
    if (key !== 'custom') return onChange(computePreset(key, now));
    const first = await ask({ mode: 'date', title: t('Start date'), value: now, latest: now });
    if (!first) return;
    const last = await ask({ mode: 'date', title: t('End date'), value: now, earliest: first, latest: now });
    if (last) onChange(customRange(first, last));
  };

  return (
    <>
      <FilterButton glyph="calendar" label="Filter by date" active={filter !== null} onPress={() => setOpen(true)} />
      <PickerSheet
        visible={open}
        title={t('Filter by date')}
        options={CHOICES}
        value={filter?.key ?? 'all'}
        accent={FILTERING}
        onSelect={(key) => void choose(key)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

export function DateBanner({ filter, onChange }: DateFilterProps) {
  const t = useT();
  if (!filter) return null;
  return <FilterBanner glyph="calendar" text={t(filter.label)} clear="Clear" onClear={() => onChange(null)} />;
}
