import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';

import { CheckBox } from '../fields/check_box';
import { findOptions, NoOptions, type PickerOption } from '../fields/pickers';
import { SearchField } from '../fields/search_field';
import { useTones } from '../look/tones';
import { Answers } from './answers';
import { Sheet } from './sheet';

interface ChoicesSheetProps<Value> {
  visible: boolean;
  title: string;
  options: readonly PickerOption<Value>[];
  values: readonly Value[];
  /** Chosen values that no option has, such as those of a list not yet read, stay among them. */
  onApply: (values: Value[]) => void;
  onClose: () => void;
  /** Default: for lists that need scrolling. */
  searchable?: boolean;
}

/** Several of a list. Nothing changes before "Apply". */
export function ChoicesSheet<Value>({
  visible,
  title,
  options,
  values,
  onApply,
  onClose,
  searchable = options.length > 8,
}: ChoicesSheetProps<Value>) {
  const t = useT();
  const { colors } = useTones();
  const [search, setSearch] = useState('');
  const [draft, setDraft] = useState<ReadonlySet<Value>>();
  if (!visible && (draft || search)) {
    setDraft(undefined);
    setSearch('');
  }
  const chosen = draft ?? new Set(values);
  const found = findOptions(options, search);

  const choose = (some: readonly PickerOption<Value>[], isChosen: boolean) => {
    const next = new Set(chosen);
    for (const { value } of some) next[isChosen ? 'add' : 'delete'](value);
    setDraft(next);
  };
  const apply = () => {
    onApply([...chosen]);
    onClose();
  };

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={title}
      subtitle={`${chosen.size} ${t('selected')}`}
      scroll={false}
      footer={<Answers title={t('Apply')} onPress={apply} onCancel={onClose} />}
    >
      {searchable && <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />}
      {found.length > 1 && (
        <View style={[styles.rows, { borderBottomWidth: 1, borderBottomColor: colors.divider }]}>
          <CheckBox
            title={`${t('All')} (${found.length})`}
            value={found.every(({ value }) => chosen.has(value))}
            onChange={(isChosen) => choose(found, isChosen)}
          />
        </View>
      )}
      <FlatList
        data={found}
        keyExtractor={(_, position) => String(position)}
        keyboardShouldPersistTaps="handled"
        windowSize={5}
        style={styles.list}
        contentContainerStyle={styles.rows}
        ListEmptyComponent={<NoOptions />}
        renderItem={({ item }) => (
          <CheckBox title={item.label} value={chosen.has(item.value)} onChange={(is) => choose([item], is)} />
        )}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 380, flexGrow: 0 },
  rows: { paddingHorizontal: 20 },
});
