import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/icon';
import { useColors } from '@/core/theme';
import { useTones } from '@/shell/kit';

import { Floating } from '../components/map/floating';
import { MAP_TYPES } from './stored_view';
import type { MapViewControl } from './use_map_view';

/** What the map shows below the vehicles. */
export function MapTypePanel({ view, onClose }: { view: MapViewControl; onClose: () => void }) {
  const t = useT();
  const colors = useColors();
  const { quiet } = useTones();
  return (
    <Floating style={styles.panel}>
      <ScrollView>
        <Text style={[styles.title, { color: quiet }]}>{t('Map type').toUpperCase()}</Text>
        <View role="radiogroup">
          {MAP_TYPES.map(({ key, label, icon }) => (
            <TypeRow
              key={key}
              role="radio"
              icon={icon}
              label={t(label)}
              chosen={view.mapType === key}
              onPress={() => {
                view.setMapType(key);
                onClose();
              }}
            />
          ))}
        </View>
        <View style={[styles.divider, { backgroundColor: colors.border }]} />
        <TypeRow
          role="switch"
          icon="tracks"
          label={t('Traffic')}
          chosen={view.showsTraffic}
          onPress={() => view.setTraffic(!view.showsTraffic)}
        />
      </ScrollView>
    </Floating>
  );
}

interface TypeRowProps {
  role: 'radio' | 'switch';
  icon: string;
  label: string;
  chosen: boolean;
  onPress: () => void;
}

function TypeRow({ role, icon, label, chosen, onPress }: TypeRowProps) {
  const colors = useColors();
  const { quiet, tint } = useTones();
  return (
    <Pressable
      accessibilityRole={role}
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        chosen && { backgroundColor: colors.primaryLight },
        pressed && { opacity: 0.6 },
      ]}
    >
      <Icon name={icon} size={18} color={chosen ? tint : quiet} />
      <Text style={[styles.label, { color: chosen ? tint : colors.text }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  panel: { width: 180, maxHeight: '100%', overflow: 'hidden' },
  title: {
    paddingHorizontal: 14,
    paddingTop: 12,
    paddingBottom: 6,
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.6,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44, paddingHorizontal: 14 },
  label: { flex: 1, fontSize: 14, fontWeight: '600' },
  divider: { height: 1 },
});
