import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';

import { atLeast } from '../values/amounts';
import { Chip } from './chip';

interface CountChipsProps<Value> {
  /** Of the first chip, which counts them all; shown as given. */
  all: string;
  kinds: readonly (Called & { value: Value; count: number; color: string })[];
  /** These are counts of a part: there are more rows. */
  hasMore?: boolean;
  /** Undefined for all. */
  value: Value | undefined;
  onChange: (value: Value | undefined) => void;
  /** Of the line's content: its margins and gaps. */
  style?: StyleProp<ViewStyle>;
}

/** The kinds of rows in a list, each with its count. One narrows the list; pressed again, it shows all. */
export function CountChips<Value extends string | number>({
  all,
  kinds,
  hasMore = false,
  value,
  onChange,
  style,
}: CountChipsProps<Value>) {
  const t = useT();
  const total = kinds.reduce((sum, { count }) => sum + count, 0);
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      style={styles.line}
      contentContainerStyle={style}
    >
      <Chip
        variant="soft"
        title={all}
        count={atLeast(total, hasMore)}
        chosen={value === undefined}
        onPress={() => onChange(undefined)}
      />
      {kinds.map(({ value: kind, count, color, ...called }) => (
        <Chip
          key={kind}
          variant="soft"
          title={titleOf(t, called)}
          count={atLeast(count, hasMore)}
          color={color}
          chosen={kind === value}
          onPress={() => onChange(kind === value ? undefined : kind)}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ line: { flexGrow: 0, flexShrink: 0 } });
