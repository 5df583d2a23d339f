import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, PickerButton, PickerSheet, useTones } from '@/kit';

import { ANY } from '../api/work_tasks';
import { countFilters, NO_FILTERS, type FilterChoice, type TaskFilters } from './filters';

interface FilterBarProps {
  choices: readonly FilterChoice[];
  filters: TaskFilters;
  onChange: (filters: TaskFilters) => void;
  onOpen: () => void;
}

/** The filters in one line that scrolls sideways: a small phone keeps its room for the tasks. */
export function FilterBar({ choices, filters, onChange, onOpen }: FilterBarProps) {
  const t = useT();
  const { colors, tint } = useTones();
  const [open, setOpen] = useState<FilterChoice['name']>();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.line}
      >
        {choices.map(({ name, glyph, label }) => (
          <PickerButton
            key={name}
            glyph={glyph}
            title={label}
            onPress={() => {
              onOpen();
              setOpen(name);
            }}
            style={[styles.choice, filters[name] !== ANY && { borderColor: tint }]}
          />
        ))}
      </ScrollView>
      {countFilters(filters) > 0 && (
        <Button title={t('Clear')} variant="ghost" onPress={() => onChange(NO_FILTERS)} style={styles.clear} />
      )}
      {choices.map(({ name, options, searchable }) => (
        <PickerSheet
          key={name}
          visible={open === name}
          title={t('Filter')}
          options={options}
          value={filters[name]}
          searchable={searchable}
          onSelect={(value) => onChange({ ...filters, [name]: value })}
          onClose={() => setOpen(undefined)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  line: { paddingHorizontal: 12, paddingVertical: 6, gap: 8 },
  clear: { paddingHorizontal: 12 },
  choice: { maxWidth: 240 },
});
