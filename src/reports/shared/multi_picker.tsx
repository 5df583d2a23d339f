import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import { Button, CheckBox, Empty, List, OverlayScreen, SaveBar, SearchField, Text, useTones } from '@/kit';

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

  const choose = (picked: Value, isChosen: boolean) =>
    setChosen((last) => {
      const next = new Set(last);
      next[isChosen ? 'add' : 'delete'](picked);
      return next;
    });

  // What is not offered, such as vehicles that a sub-user doesn't see, he couldn't tick again.
  const clear = () => {
    const offered = new Set(options.map((option) => option.value));
    setChosen(new Set([...chosen].filter((one) => !offered.has(one))));
  };

  return (
    <OverlayScreen
      title={title}
      subtitle={chosen.size ? `${chosen.size} ${t('selected')}` : t('None')}
      onClose={onClose}
      scroll={false}
      footer={
        <SaveBar title={t('Confirm') + (chosen.size ? ` (${chosen.size})` : '')} onPress={() => onConfirm([...chosen])}>
          <Button title={t('Clear¦untick all')} variant="secondary" onPress={clear} />
        </SaveBar>
      }
    >
      {hint ? (
        <Text variant="caption" tone="quiet" style={styles.hint}>
          {hint}
        </Text>
      ) : null}
      {searchable && <SearchField value={search} onChange={setSearch} placeholder={t('Search...')} />}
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

interface OptionProps<Value> {
  option: MultiOption<Value>;
  isChosen: boolean;
  choose: (value: Value, isChosen: boolean) => void;
}

/** A component of its own, so that a tick draws one row again and not all that stand ready. */
function Option<Value>({ option, isChosen, choose }: OptionProps<Value>) {
  const { colors } = useTones();
  return (
    <View style={[styles.option, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <CheckBox
        title={option.name}
        subtitle={option.sub}
        value={isChosen}
        onChange={(is) => choose(option.value, is)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { paddingHorizontal: 16, paddingVertical: 10 },
  option: { paddingHorizontal: 16, paddingVertical: 2, borderBottomWidth: StyleSheet.hairlineWidth },
});
