/*
 * Offers the alarms of a trace as a button with a count and as a sheet with a list that can be
 * narrowed to one type. The button counts the alarms of all trips while the sheet gets those of
 * the trips that show, so the two numbers may differ. The chosen type lives in the sheet: the
 * chips set it, and the list is filtered anew on each render. A press on a row reaches the caller
 * only if the alarm has a place.
 */
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import type { TripAlarm } from '@/fleet/api/history';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { placeOf } from '@/fleet/shared/place';
import { Badge, CountChips, IconButton, Sheet, Text, TEXT_SIZES, TONES, UI_GLYPHS, useTones } from '@/kit';

import { clockOf } from '../../shared/format';
import { traceAlarmType } from '../alarm_types';

interface AlertsButtonProps {
  /** Alarms of all trips. */
  count: number;
  /** They are drawn on the map. */
  onMap: boolean;
  /**
   * Not called while `count` is 0.
   */
  onPress: () => void;
  /**
   * Called whatever the count is.
   */
  onLongPress: () => void;
}

/**
 * With no alarms the icon turns gray and a press does nothing, but the button is not disabled, so
 * that a long press still works. The background appends "20" to the amber as hexadecimal opacity,
 * 32 of 255 or about 13%, which needs `TONES.amber` to be a six-digit hex color.
 */
export function AlertsButton({ count, onMap, onPress, onLongPress }: AlertsButtonProps) {
  const t = useT();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count ? `${t('Alerts')} (${count})` : t('Alerts')}
      onPress={() => count && onPress()}
      onLongPress={onLongPress}
      style={({ pressed }) => [
        styles.button,
        onMap && count > 0 && { backgroundColor: `${TONES.amber}20` },
        pressed && styles.pressed,
      ]}
    >
      <Icon name="warning" size={20} color={count ? TONES.amber : TONES.gray} />
      <View style={styles.count}>
        <Badge count={count} size="sm" color={TONES.red} />
      </View>
    </Pressable>
  );
}

interface AlertsSheetProps {
  /** Of the trips that show. */
  alarms: readonly TripAlarm[];
  /** Shows one on the map. */
  onShow: (alarm: TripAlarm) => void;
  onClose: () => void;
}

/**
 * `visible` is fixed, so the caller opens the sheet by mounting it and must unmount it on
 * `onClose`. The chosen type starts from "all" with each mount.
 */
export function AlertsSheet({ alarms, onShow, onClose }: AlertsSheetProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  // The content may take 65% of the window, 520 of 800. The sheet's own scrolling is off because
  // the list scrolls by itself under the header and the chips.
  const { height } = useWindowDimensions();
  const [type, setType] = useState<number>();
  // Compared with undefined and not tested for truth, so a type with code 0 could be chosen too.
  // The title keeps counting `alarms`, whatever the filter leaves.
  const shown = type === undefined ? alarms : alarms.filter(({ typ }) => typ === type);
  return (
    <Sheet visible scroll={false} onClose={onClose}>
      <View style={{ maxHeight: height * 0.65 }}>
        <View style={styles.header}>
          <Icon name="warning" size={18} color={TONES.amber} />
          <Text accessibilityRole="header" variant="title" weight="heavy" style={styles.title}>
            Alertes ({alarms.length})
          </Text>
          <IconButton glyph={UI_GLYPHS.close} size={14} label="Close" color={quiet} onPress={onClose} />
        </View>
        <TypeChips alarms={alarms} type={type} onType={setType} />
        <FlatList
          data={shown}
          keyExtractor={(_, position) => String(position)}
          renderItem={({ item }) => <AlarmRow alarm={item} onPress={() => placeOf(item) && onShow(item)} />}
          ListEmptyComponent={
            <View style={styles.empty}>
              <Icon name="warning" size={30} color={colors.disabled} />
              <Text tone="quiet">{t('No alert')}</Text>
            </View>
          }
        />
      </View>
    </Sheet>
  );
}

interface TypeChipsProps {
  alarms: readonly TripAlarm[];
  type: number | undefined;
  onType: (type: number | undefined) => void;
}

function TypeChips({ alarms, type, onType }: TypeChipsProps) {
  // Each type once, in the order of its code: 7, 3, 7 becomes 3, 7. The comparison is needed
  // because a plain sort orders numbers as text and would put 10 before 9.
  const codes = [...new Set(alarms.map(({ typ }) => typ))].sort((one, other) => one - other);
  // Counted over all alarms of the sheet and not over the filtered ones, so the numbers on the
  // chips stay the same while a type is chosen.
  const kinds = codes.map((value) => {
    const { label, color } = traceAlarmType(value);
    return { value, name: label, count: alarms.filter(({ typ }) => typ === value).length, color };
  });
  return <CountChips all="Tous" kinds={kinds} value={type} onChange={onType} style={styles.chips} />;
}

/**
 * The dot has the type's own color, the label the one `ink` makes of it for the current theme. The
 * speed is tested with `> 0` and not by itself, since a bare 0 would be rendered as text outside a
 * `Text`, which React Native refuses.
 */
function AlarmRow({ alarm, onPress }: { alarm: TripAlarm; onPress: () => void }) {
  const { colors, quiet, ink } = useTones();
  const { label, color } = traceAlarmType(alarm.typ);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, { borderTopColor: colors.divider }, pressed && styles.pressed]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <Text weight="bold" color={ink(color)}>
          {label}
        </Text>
        <FormattedLoc text={alarm.loc} color={colors} numberOfLines={1} style={[styles.place, { color: quiet }]} />
      </View>
      <View style={styles.end}>
        <Text weight="semibold" style={styles.time}>
          {clockOf(alarm.dat)}
        </Text>
        {alarm.spe > 0 && (
          <Text variant="caption" weight="semibold" tone="error">
            {alarm.spe.toFixed(0)}km/h
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/**
 * The badge is placed absolutely so that it does not push the icon off center. `minWidth: 0` lets
 * a long place shrink instead of pushing the time out of the row.
 */
const styles = StyleSheet.create({
  button: { width: 44, height: 44, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  count: { position: 'absolute', top: 2, right: 2 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 20, paddingRight: 8, paddingTop: 8 },
  title: { flex: 1 },
  chips: { paddingHorizontal: 16, gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 20,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, minWidth: 0 },
  place: { fontSize: TEXT_SIZES.caption },
  end: { alignItems: 'flex-end' },
  time: { fontVariant: ['tabular-nums'] },
  empty: { alignItems: 'center', padding: 32, gap: 8 },
});
