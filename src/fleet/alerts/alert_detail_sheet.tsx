/*
 * Draws a card over a dimmed backdrop, with a header that stays in place and a body that scrolls.
 * What the body holds depends on the alarm: the map needs a place from placeOf, the captures need
 * a camera alarm with a file name, and driver, description and info need a text. The sheet keeps
 * no state of its own. Map type, opened capture and closing go to the caller through callbacks,
 * and the caller decides whether the sheet stays.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { Backdrop, Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import type { ThemeColors } from '@/core/theme/theme';
import { IconButton, Text, TEXT_SIZES, UI_GLYPHS, useTones } from '@/kit';
import type { MapType } from '@/platform/map/types';

import type { AlarmRow, AlertsInfoRow } from '../api/alarms';
import { DetailMapView } from '../shared/alarm_map';
import { FormattedLoc } from '../shared/formatted_loc';
import { placeOf } from '../shared/place';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { AdasMediaBadgeComponent } from './capture_badge';
import type { Media } from './captures';
import { alarmLook, isCameraAlarm } from './looks';
import { AlarmTile } from './parts';

interface AlertDetailSheetProps {
  alarm: AlarmRow;
  summary: readonly AlertsInfoRow[];
  /**
   * Held by the caller, so that the type chosen for one alarm is still there when the sheet opens
   * for the next.
   */
  mapType: MapType;
  onMapTypeChange: (type: MapType) => void;
  /**
   * Opening a capture does not close the sheet; that takes a separate onClose.
   */
  onViewMedia: (media: Media) => void;
  onClose: () => void;
}

/** All that is known of one alarm. */
export function AlertDetailSheet({
  alarm,
  summary,
  mapType,
  onMapTypeChange,
  onViewMedia,
  onClose,
}: AlertDetailSheetProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  // Follows the window as it turns. The sheet may be 80 less than its height: in a window of 800
  // it ends at 720 and scrolls from there on.
  const { height } = useWindowDimensions();
  // One look serves the tile, the title and the pin on the map, so the three agree in colour.
  const look = alarmLook(alarm.aid, summary);
  // File names of an alarm that is not a camera alarm are ignored. Captions are given before the
  // empty channels are dropped, so an alarm with only ch2 shows one capture that is still called
  // "Channel 2".
  const captures = isCameraAlarm(alarm.aid) ? capturesOf(alarm) : [];
  // The captures are keyed by caption, which differs between the two channels whatever their file
  // names are. Speed has its row even at 0, and a missing location shows as "---", so these rows
  // stand for every alarm.
  return (
    <Overlay animation="slide" onClose={onClose}>
      <View style={styles.backdrop}>
        <Backdrop onPress={onClose} />
        <View style={[styles.sheet, { backgroundColor: colors.surface, maxHeight: height - 80 }]}>
          <View style={styles.header}>
            <AlarmTile look={look} />
            <View style={styles.titles}>
              <Text accessibilityRole="header" numberOfLines={2} variant="title" weight="heavy" color={ink(look.color)}>
                {look.name}
              </Text>
              <VehicleTagComponent tag={alarm.tag} style={[styles.tag, { color: quiet }]} />
            </View>
            <IconButton glyph={UI_GLYPHS.close} size={15} label="Close" color={quiet} onPress={onClose} />
          </View>
          <ScrollView style={styles.body} contentContainerStyle={styles.content}>
            {placeOf(alarm) && (
              <DetailMapView
                lat={alarm.lat}
                lng={alarm.lng}
                pinColor={look.color}
                mapType={mapType}
                onMapTypeChange={onMapTypeChange}
              />
            )}
            {captures.length > 0 && (
              <View style={styles.captures}>
                {captures.map(({ filename, caption }) => (
                  <View key={caption} style={styles.capture}>
                    <AdasMediaBadgeComponent
                      filename={filename}
                      vindex={alarm.vindex}
                      about={t(caption)}
                      size={140}
                      onViewMedia={(url, type) => onViewMedia({ url, type })}
                    />
                    <Text variant="caption" tone="quiet">
                      {t(caption)}
                    </Text>
                  </View>
                ))}
              </View>
            )}
            <View>
              <DetailRow icon="clock" label={t('Date/time')} value={alarm.dat} color={colors} />
              <DetailRow
                icon="location"
                label={t('Vehicles location')}
                value={<FormattedLoc text={alarm.loc || '---'} color={colors} />}
                color={colors}
              />
              <DetailRow icon="speedometer" label={t('Speed')} value={`${Math.round(alarm.spe)} km/h`} color={colors} />
              {alarm.drv ? (
                <DetailRow icon="user" label={t('driver¦his name follows')} value={alarm.drv} color={colors} />
              ) : null}
              {alarm.dsc ? <DetailRow icon="info2" label={t('Description')} value={alarm.dsc} color={colors} /> : null}
              {alarm.inf ? <DetailRow icon="flash" label={t('info')} value={alarm.inf} color={colors} /> : null}
            </View>
          </ScrollView>
        </View>
      </View>
    </Overlay>
  );
}

/** The channels that took a picture or a clip. */
const capturesOf = ({ ch1, ch2 }: Pick<AlarmRow, 'ch1' | 'ch2'>) =>
  [
    { filename: ch1, caption: 'Channel 1' },
    { filename: ch2, caption: 'Channel 2' },
  ].filter(({ filename }) => filename);

interface DetailRowProps {
  icon: GlyphName;
  /**
   * Shown as given, so the caller translates it.
   */
  label: string;
  /**
   * A string is put into a Text and cut after two lines. Anything else is drawn as it is and has
   * to bring its own Text, as the location does.
   */
  value: ReactNode;
  /**
   * The whole set of theme colours, not a single one: the row takes its divider and its text
   * colour from it.
   */
  color: ThemeColors;
}

/**
 * One labelled line of the body. A number as value would land in a View without a Text around it,
 * which React Native refuses; that is why the speed is made a string by the caller.
 */
function DetailRow({ icon, label, value, color }: DetailRowProps) {
  const { quiet } = useTones();
  return (
    <View style={[styles.row, { borderTopColor: color.divider }]}>
      <Icon name={icon} size={14} color={quiet} style={styles.icon} />
      <Text variant="caption" tone="quiet" style={styles.label}>
        {label}
      </Text>
      <View style={styles.value}>
        {typeof value === 'string' ? (
          <Text numberOfLines={2} variant="small" color={color.text}>
            {value}
          </Text>
        ) : (
          value
        )}
      </View>
    </View>
  );
}

/**
 * The body may shrink but does not grow: a short alarm gives a low sheet, and a long one is held
 * at the maximum height and scrolls under the header. The fixed widths of icon and label make the
 * values of all rows start at the same place. The hidden overflow cuts the content to the rounded
 * corners.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20, backgroundColor: '#00000080' },
  sheet: { width: '100%', maxWidth: 560, borderRadius: 18, overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 16,
    paddingRight: 6,
    paddingVertical: 12,
  },
  titles: { flex: 1, minWidth: 0, gap: 2, alignItems: 'flex-start' },
  tag: { fontSize: TEXT_SIZES.small, fontWeight: '600' },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  captures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  capture: { alignItems: 'center', gap: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 40,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  icon: { width: 18, textAlign: 'center' },
  label: { width: 80 },
  value: { flex: 1, minWidth: 0 },
});
