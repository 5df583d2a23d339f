/*
 * Offers the map types as radio choices and the traffic layer as a switch. The panel keeps no
 * state: a press calls a setter of `view`, and the mark follows when the changed `view` is drawn.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme/theme';
import { Text } from '@/kit';

import { Floating } from '../panels/floating';
import { PanelChoice } from '../panels/panel_choice';
import { MAP_TYPES } from './stored_view';
import type { MapViewControl } from './use_map_view';

/** What the map shows below the vehicles. */
export function MapTypePanel({ view, onClose }: { view: MapViewControl; onClose: () => void }) {
  const t = useT();
  const colors = useColors();
  return (
    <Floating style={styles.panel}>
      <ScrollView>
        <Text variant="note" weight="bold" tone="quiet" style={styles.title}>
          {t('Map type').toUpperCase()}
        </Text>
        <View role="radiogroup">
          {MAP_TYPES.map(({ key, label, icon }) => (
            <PanelChoice
              key={key}
              icon={icon}
              label={t(label)}
              chosen={view.mapType === key}
              onPress={() => {
                // Choosing a type also closes the panel, even if that type was already chosen. The
                // traffic switch below leaves it open.
                view.setMapType(key);
                onClose();
              }}
            />
          ))}
        </View>
        <View style={[styles.divider, { backgroundColor: colors.border }]} />
        <PanelChoice
          role="switch"
          icon="directives"
          label={t('Traffic')}
          chosen={view.showsTraffic}
          onPress={() => view.setTraffic(!view.showsTraffic)}
        />
      </ScrollView>
    </Floating>
  );
}

/**
 * The height is capped at that of the surrounding space, so on a low window the choices scroll
 * inside the panel instead of running out of it.
 */
const styles = StyleSheet.create({
  panel: { width: 180, maxHeight: '100%', overflow: 'hidden' },
  title: { paddingHorizontal: 14, paddingTop: 12, paddingBottom: 6, letterSpacing: 0.6 },
  divider: { height: 1 },
});
