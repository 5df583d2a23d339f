import { useDeferredValue, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { titleOf, useT } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { Button } from '../buttons/button';
import { CheckBox } from '../fields/check_box';
import type { PickerOption } from '../fields/pickers';
import { SearchField } from '../fields/search_field';
import { Pill } from '../figures/figures';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Failed, Loading } from '../states/states';
import { OthersBox, useUnseen, without } from './others';
import { Sheet } from './sheet';

type Choice<Value> = PickerOption<Value> & { glyph?: Glyph };

interface ChoicesSheetProps<Value> {
  visible: boolean;
  title: string;
  /** Undefined while they are being read: nothing can be applied then. */
  options: readonly Choice<Value>[] | undefined;
  /** Given when they could not be read. */
  onRetry?: () => void;
  values: readonly Value[];
  /** In the order in which they were chosen. Those that no option has stay among them, unless they are taken out. */
  onApply: (values: Value[]) => void;
  onClose: () => void;
  /** What it means to choose none, in place of the count. */
  none?: string;
  /** Of the button that takes the choice; default "Apply". */
  accept?: string;
}

/** Several of a list. Nothing changes before "Apply". */
export function ChoicesSheet<Value>({
  options,
  onRetry,
  values,
  onApply,
  none,
  accept,
  ...sheet
}: ChoicesSheetProps<Value>) {
  const t = useT();
  const { colors, tint } = useTones();
  const [search, setSearch] = useState('');
  // The letter shows at once; the rows follow without holding up the next one.
  const wanted = useDeferredValue(search);
  const [draft, setDraft] = useState<ReadonlySet<Value>>();
  if (!sheet.visible && draft) setDraft(undefined);
  if (!sheet.visible && search) setSearch('');
  const chosen = draft ?? new Set(values);
  const offered = options?.map(({ value }) => value);
  const unseen = useUnseen([...chosen], offered);
  const isFound = finder(wanted);
  const found = (options ?? []).filter((option) => isFound(titleOf(t, option), String(option.value)));
  const shown = found.map(({ value }) => value);
  const hasAll = shown.every((value) => chosen.has(value));

  const choose = (some: readonly Value[], isChosen: boolean) => {
    const next = new Set(chosen);
    for (const value of some) next[isChosen ? 'add' : 'delete'](value);
    setDraft(next);
  };
  const apply = () => {
    onApply([...chosen]);
    sheet.onClose();
  };

  const footer = (
    <View style={styles.answers}>
      <Button
        title={t('Clear¦untick all')}
        variant="secondary"
        onPress={() => setDraft(new Set(unseen))}
        style={styles.grow}
      />
      <Button
        title={(accept ?? t('Apply')) + (chosen.size ? ` (${chosen.size})` : '')}
        disabled={!options}
        onPress={apply}
        style={styles.apply}
      />
    </View>
  );
  const count = <Pill title={String(chosen.size || (none ?? 0))} color={chosen.size ? tint : TONES.gray} />;

  return (
    <Sheet {...sheet} mark={count} scroll={false} footer={footer}>
      <SearchField value={search} onChange={setSearch} placeholder={t('Search…')} />
      {offered && !search && (
        <OthersBox others={without(values, offered)} chosen={chosen} choose={choose} style={styles.rows} />
      )}
      {found.length > 0 && (
        <View style={[styles.rows, styles.all, { borderBottomColor: colors.divider }]}>
          <View style={styles.grow}>
            <CheckBox
              title={hasAll ? t('Unselect all') : t('Select all')}
              value={hasAll}
              onChange={(isChosen) => choose(shown, isChosen)}
            />
          </View>
          <Text variant="caption" tone="quiet">
            {found.length}
          </Text>
        </View>
      )}
      <FlatList
        // What another search finds begins at its top, wherever the list stood.
        key={wanted}
        data={found}
        keyExtractor={(_, position) => String(position)}
        keyboardShouldPersistTaps="handled"
        windowSize={5}
        style={styles.list}
        contentContainerStyle={styles.rows}
        ListEmptyComponent={<NoChoices isRead={options !== undefined} onRetry={onRetry} />}
        renderItem={({ item }) => (
          <CheckBox
            title={titleOf(t, item)}
            subtitle={item.sub}
            glyph={item.glyph}
            value={chosen.has(item.value)}
            onChange={(is) => choose([item.value], is)}
          />
        )}
      />
    </Sheet>
  );
}

function NoChoices({ isRead, onRetry }: { isRead: boolean; onRetry?: () => void }) {
  const t = useT();
  if (!isRead) return onRetry ? <Failed text={t('Could not load')} onRetry={onRetry} /> : <Loading />;
  return (
    <Text variant="small" tone="quiet" style={styles.none}>
      {t('Nothing to show')}
    </Text>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 380, flexGrow: 0 },
  rows: { paddingHorizontal: 20 },
  all: { flexDirection: 'row', alignItems: 'center', gap: 12, borderBottomWidth: 1 },
  none: { textAlign: 'center', padding: 24 },
  answers: { flexDirection: 'row', gap: 10 },
  grow: { flex: 1 },
  apply: { flex: 2 },
});
