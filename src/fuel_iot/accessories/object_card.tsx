/*
 * Draws one accessory as a pressable card in a list: names at the top, then its link and model,
 * then a few present values. It takes everything from the instance it is given and leaves to the
 * caller what a press does. Values go through valueText, so an empty one shows as a dash and a
 * nested one as JSON.
 */
import { StyleSheet, View } from 'react-native';

import { InnerText, Pill, RecordCard, Text } from '@/kit';

import type { IotInstance } from '../api/accessories';
import { categoryColor, IOT_GLYPHS, transportColor } from '../kit';
import { StatePill } from './state_pill';
import { valueText } from './state_values';

/** More of them would make the list unreadable; its own screen has them all. */
const SHOWN_VALUES = 4;

/** One accessory of a list. */
export function ObjectCard({ of, onPress }: { of: IotInstance; onPress: () => void }) {
  const { label, model, tag, deviceid, category, main_transport, state } = of;
  // Takes the first entries in the object's own order, not the most important ones: of seven
  // values the last three are left out, and with none the block below is not drawn.
  const values = Object.entries(state).slice(0, SHOWN_VALUES);
  return (
    <RecordCard
      title={label || model}
      subtitle={[tag, deviceid].filter(Boolean).join(' · ') || '—'}
      sign={{ glyph: IOT_GLYPHS.object, color: categoryColor(category) }}
      marks={<StatePill of={of} />}
      onPress={onPress}
    >
      <View style={styles.line}>
        {main_transport ? <Pill title={main_transport} color={transportColor(main_transport)} /> : null}
        <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.model}>
          {model}
        </Text>
      </View>
      {values.length > 0 && (
        <View style={styles.values}>
          {values.map(([name, value]) => (
            <Text key={name} numberOfLines={1} variant="caption" tone="quiet" style={styles.value}>
              {`${name} = `}
              <InnerText weight="semibold">{valueText(value)}</InnerText>
            </Text>
          ))}
        </View>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  model: { flexShrink: 1 },
  // Each keeps together: a line never ends between a name and its value.
  values: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 2 },
  value: { maxWidth: '100%' },
});
