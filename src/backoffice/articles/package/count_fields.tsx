import { StyleSheet, View } from 'react-native';

import { NumberField } from '@/kit';

import { COUNT, type Counts } from './composition';

interface CountFieldsProps {
  values: Counts;
  onChange: (values: Counts) => void;
  /** Of the article; none while there is no article. */
  mode?: string;
}

/** How many of an article, and for how many vehicles if it is charged by the month. */
export function CountFields({ values, onChange, mode }: CountFieldsProps) {
  const field = (name: keyof Counts) => ({
    value: values[name],
    onChange: (typed: string) => onChange({ ...values, [name]: typed }),
  });
  return (
    <View style={styles.pair}>
      <View style={styles.half}>
        <NumberField label="Quantity" {...COUNT} {...field('qty')} disabled={!mode} selectTextOnFocus />
      </View>
      <View style={styles.half}>
        <NumberField label="Vehicles" {...COUNT} {...field('zveh')} disabled={mode !== 'M'} selectTextOnFocus />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
