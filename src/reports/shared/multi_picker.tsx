import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import { Button, CheckBox, Empty, List, OverlayScreen, SaveBar, SearchField, Text, useTones } from '@/kit';
import { OthersBox, useUnseen, without } from '@/kit/sheets/others';

export interface MultiOption<Value> {
  value: Value;
  name: string;
  /** A second line. */
  sub?: string;
}

interface MultiPickerProps<Value> {
  visible: boolean;
  /** Shown as given, as is the hint. */
  title: string;
  options: readonly MultiOption<Value>[];
  /** Values that no option has, such as those of a list not yet read, stay among the chosen. */
  value: readonly Value[];
  /** In the order in which they were picked. It is for the caller to hide the picker. */
  onConfirm: (value: Value[]) => void;
  onClose: () => void;
  searchable?: boolean;
  hint?: string;
}

/** Several of a list of any length, picked on a page of its own. Nothing changes before "Confirm". */
export function MultiPicker<Value extends string | number>(props: MultiPickerProps<Value>) {
  // By content: a caller may make its list anew at every drawing, which must not wipe the ticks.
  return props.visible ? <Picking key={JSON.stringify(props.value)} {...props} /> : null;
}

function Picking<Value extends string | number>(props: MultiPickerProps<Value>) {
  const { title, options, value, onConfirm, onClose, searchable = true, hint } = props;
  const t = useT();
  const [chosen, setChosen] = useState<ReadonlySet<Value>>(() => new Set(value));
  const [search, setSearch] = useState('');
  // The letter shows at once; the rows follow without holding up the next one.
  const wanted = useDeferredValue(search);
  const found = matching(options, wanted);

  const choose = (picked: readonly Value[], isChosen: boolean) =>
    setChosen((last) => {
      const next = new Set(last);
      for (const one of picked) next[isChosen ? 'add' : 'delete'](one);
      return next;
    });
  const row = useRowStyle();
  const offered = options.map((option) => option.value);
  const unseen = useUnseen([...chosen], offered);

  return (
    <OverlayScreen
      title={title}
      subtitle={chosen.size ? `${chosen.size} ${t('selected')}` : t('None')}
      onClose={onClose}
      scroll={false}
      footer={
        <SaveBar title={t('Confirm') + (chosen.size ? ` (${chosen.size})` : '')} onPress={() => onConfirm([...chosen])}>
          <Button title={t('Clear¦untick all')} variant="secondary" onPress={() => setChosen(new Set(unseen))} />
        </SaveBar>
      }
    >
      {hint ? (
        <Text variant="caption" tone="quiet" style={styles.hint}>
          {hint}
        </Text>
      ) : null}
      {searchable && <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />}
      {/* Before the options have come, whatever is chosen would count as others. */}
      {!search && options.length > 0 && (
        <OthersBox others={without(value, offered)} chosen={chosen} choose={choose} style={row} />
      )}
      <List
        data={found}
        keyOf={(_, position) => position}
        narrowedBy={wanted}
        empty={<Empty title={t('Nothing here')} />}
        renderItem={(option) => <Option option={option} isChosen={chosen.has(option.value)} choose={choose} />}
      />
    </OverlayScreen>
  );
}

function matching<Value>(options: readonly MultiOption<Value>[], search: string) {
  const isFound = finder(search);
  return options.filter(({ name, sub }) => isFound(name, sub));
}

function useRowStyle() {
  const { colors } = useTones();
  return [styles.option, { backgroundColor: colors.surface, borderBottomColor: colors.divider }];
}

interface OptionProps<Value> {
  option: MultiOption<Value>;
  isChosen: boolean;
  choose: (values: readonly Value[], isChosen: boolean) => void;
}

/** A component of its own, so that a tick draws one row again and not all that stand ready. */
function Option<Value>({ option, isChosen, choose }: OptionProps<Value>) {
  return (
    <View style={useRowStyle()}>
      <CheckBox
        title={option.name}
        subtitle={option.sub}
        value={isChosen}
        onChange={(is) => choose([option.value], is)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: 16, paddingVertical: 10 },
  option: { paddingHorizontal: 16, paddingVertical: 2, borderBottomWidth: StyleSheet.hairlineWidth },
});
