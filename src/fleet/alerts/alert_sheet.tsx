/*
 * Shows the main facts of one alarm in a sheet: look, vehicle, time and location, then speed and
 * driver where there are any, and a map if the alarm has a place. Its own ScrollView limits the
 * height and does the scrolling. The caller supplies the look and holds the map type, so the sheet
 * itself keeps no state.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { IconButton, MapTypeSwitch, Sheet, Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import type { MapType } from '@/platform/map/types';

import type { AlarmRow } from '../api/alarms';
import { PlaceMap } from '../shared/alarm_map';
import { placeOf } from '../shared/place';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import type { AlarmLook } from './looks';
import { AlarmTile } from './parts';

interface AlertSheetProps {
  alarm: AlarmRow;
  /**
   * Worked out by the caller, whereas the detail sheet derives it from a summary.
   */
  look: AlarmLook;
  mapType: MapType;
  onMapTypeChange: (type: MapType) => void;
  onClose: () => void;
}

/** The short account of one alarm, for whoever looks at one vehicle's day. */
export function AlertSheet({ alarm, look, mapType, onMapTypeChange, onClose }: AlertSheetProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const { height } = useWindowDimensions();
  // Without a place the whole map is left out, together with the switch for its type.
  const place = placeOf(alarm);
  // The marker for the map. It is drawn from the icon and the colour of the look, the same two
  // that make up the look string handed over with it.
  const sign = (
    <View style={[styles.marker, { borderColor: look.color }]}>
      <Icon name={look.icon} size={20} color={look.color} />
    </View>
  );
  // The sheet's own scrolling is off because the ScrollView inside does it. That one may take 0.7
  // of the window less 24: of 800 that is 536.
  return (
    <Sheet visible onClose={onClose} scroll={false}>
      <ScrollView style={{ maxHeight: height * 0.7 - 24 }} contentContainerStyle={styles.content}>
        <View style={styles.header}>
          <AlarmTile look={look} size={52} square />
          <View style={styles.titles}>
            <Text accessibilityRole="header" variant="heading" weight="heavy" color={ink(look.color)}>
              {look.name}
            </Text>
            {alarm.tag ? <VehicleTagComponent tag={alarm.tag} /> : null}
            <Text tone="quiet">{alarm.dat}</Text>
          </View>
          <IconButton
            glyph={UI_GLYPHS.close}
            size={14}
            label="Close"
            color={quiet}
            onPress={onClose}
            style={{ backgroundColor: colors.surfaceSecondary }}
          />
        </View>
        <Text>{alarm.loc || '---'}</Text>
        {(alarm.spe > 0 || alarm.drv) && (
          <View style={styles.facts}>
            {alarm.spe > 0 && <Text weight="bold" color={ink(TONES.red)}>{`${Math.round(alarm.spe)} km/h`}</Text>}
            {alarm.drv ? <Text tone="quiet">{`${t('Driver:')} ${alarm.drv}`}</Text> : null}
          </View>
        )}
        {place && (
          <PlaceMap
            place={place}
            marker={{ look: `${look.icon} ${look.color}`, children: sign }}
            mapType={mapType}
            style={styles.map}
          >
            <MapTypeSwitch mapType={mapType} onChange={onMapTypeChange} style={styles.corner} />
          </PlaceMap>
        )}
      </ScrollView>
    </Sheet>
  );
}

/**
 * The map needs a height of its own, since a scrolling column gives it none. The marker's radius
 * is half its side, which makes it a circle, and its white fill covers the streets beneath the
 * icon. The switch lies over the map's top right corner.
 */
const styles = StyleSheet.create({
  content: { padding: 20, paddingBottom: 12, gap: 12 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titles: { flex: 1, minWidth: 0, gap: 2 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14 },
  map: { height: 160, borderRadius: 12 },
  // On its own the icon is lost among streets and names.
  marker: {
    width: 36,
    height: 36,
    borderRadius: 18,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.white,
  },
  corner: { position: 'absolute', top: 8, right: 8 },
});
