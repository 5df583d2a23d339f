/*
 * Lists the groups under a first line for the whole fleet. A press only reports the choice through
 * `onChoose`; the mark moves once `selectedGroupId` from the provider changes.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';

import { useVehicles } from '../../shared/vehicle_provider';
import { Floating } from './floating';
import { PanelChoice } from './panel_choice';

/** The vehicle groups, each with how many of it are connected. */
export function GroupPanel({ onChoose }: { onChoose: (group: number | null) => void }) {
  const t = useT();
  // No group is undefined here, but `onChoose` reports it as null.
  const { groups, selectedGroupId, vehicleCount } = useVehicles('groups', 'selectedGroupId', 'vehicleCount');
  return (
    <Floating style={styles.panel}>
      <ScrollView style={styles.list} role="radiogroup">
        <PanelChoice
          label={t('All groups')}
          count={connected(vehicleCount)}
          chosen={selectedGroupId === undefined}
          onPress={() => onChoose(null)}
        />
        {groups.map(({ i, n, ...group }) => (
          <PanelChoice
            key={i}
            label={n}
            count={connected(group)}
            chosen={i === selectedGroupId}
            onPress={() => onChoose(i)}
          />
        ))}
      </ScrollView>
    </Floating>
  );
}

/**
 * Serves the whole fleet and a single group alike, as both carry these two counts.
 */
const connected = ({ online, total }: { online: number; total: number }) => `${online}/${total}`;

/**
 * 270 holds six lines of 45; more than that scroll.
 */
const styles = StyleSheet.create({
  panel: { width: 250, maxWidth: '100%', overflow: 'hidden' },
  list: { maxHeight: 270 },
});
