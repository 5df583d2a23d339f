/*
 * Shows a shipment as a card: name and state on top, then the place if one is known, then the day
 * and the distance. Name and state come from the shared look, so the card calls a shipment by the
 * same rule as the other places that use it.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { fmtAmount, fmtDay, RecordCard, Text, useTones } from '@/kit';

import type { Shipment } from '../api/shipping';
import { nameOf, stateOf, STATES } from './look';

export function ShipmentCard({ shipment, onPress }: { shipment: Shipment; onPress: () => void }) {
  const t = useT();
  const { quiet } = useTones();
  const { containerno, geoname, date, distance } = shipment;
  // An arrived shipment gets the green label, any other the blue one.
  const { label, color } = STATES[stateOf(shipment)];
  // A shipment without a number is titled by its id, such as '#12'. Without a container or a
  // place, that line is left out and no empty label remains.
  return (
    <RecordCard
      title={nameOf(shipment)}
      subtitle={containerno ? `${t('Container')}: ${containerno}` : undefined}
      pill={{ title: t(label), color, filled: true }}
      onPress={onPress}
    >
      {geoname ? (
        <View style={styles.line}>
          <Icon glyph="location" size={13} color={quiet} />
          <Text numberOfLines={1} variant="caption" style={styles.first}>
            {geoname}
          </Text>
        </View>
      ) : null}
      <View style={styles.line}>
        <Text variant="caption" tone="quiet" style={styles.first}>
          {fmtDay(date)}
        </Text>
        <Text variant="caption" tone="quiet">
          {fmtAmount(distance, { decimals: [0, 2], unit: 'km' })}
        </Text>
      </View>
    </RecordCard>
  );
}

/**
 * The first text takes the free width, which pushes the distance to the right edge and lets a long
 * place name be cut to one line.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  first: { flex: 1 },
});
