/*
 * Lists a vehicle's alerts for the day, with chips above the list that narrow it to one alarm
 * code. The parent loads the alerts and passes in the whole load state, so this code only chooses
 * between spinner, message and list. The chosen code is the only state held here; it filters the
 * rows but not the numbers on the chips. Pressing a row that has a place hands its coordinates to
 * the parent.
 */
import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { whyUnread } from '@/core/server/failure_texts';
import { hasSessionEnded } from '@/core/server/replies';
import type { Loaded } from '@/core/state/load';
import { Icon } from '@/core/theme/icon';
import { Button, CountChips, Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import { EMPTY_TRAY } from '@/kit/look/glyphs';

import { MOST_TODAY, type AlarmRow } from '../../api/alarms';
import { placeOf } from '../../shared/place';
import { alarmLook, countCodes } from './alarm_looks';

interface AlertsTabProps {
  alerts: Loaded<AlarmRow[]>;
  onShowAlert?: (latitude: number, longitude: number) => void;
}

/** The vehicle's alerts of the day, all or of one kind. */
export function AlertsTab({ alerts: { data, loading, failed, reload }, onShowAlert }: AlertsTabProps) {
  const t = useT();
  const { quiet, tint } = useTones();
  // Undefined stands for all kinds. The sheet keys this tab by vehicle, so the choice starts over
  // with another one and cannot filter for a code picked elsewhere.
  const [code, setCode] = useState<number>();
  // Tested first, so the spinner takes precedence over both data and failure.
  if (loading) return <ActivityIndicator aria-label={t('Loading')} color={tint} style={styles.message} />;
  // No data and an empty list both end here. A failure is therefore told only when there is
  // nothing to list; rows already at hand stay on screen. Retry is not offered once the session
  // has ended.
  if (!data?.length) {
    return (
      <View style={styles.message}>
        <Icon name={failed ? UI_GLYPHS.warning : EMPTY_TRAY} size={24} color={quiet} />
        <Text tone="quiet">{failed ? t(whyUnread(failed)) : t('No alert today')}</Text>
        {failed && !hasSessionEnded(failed) && <Button title={t('Retry')} variant="secondary" onPress={reload} />}
      </View>
    );
  }
  // Counted over all alerts, so the chips keep their numbers while one is chosen. Codes 301, 307
  // and 301 give Overspeed with 2 and SOS with 1, in ascending order of code.
  const kinds = countCodes(data).map(([value, count]) => {
    const { name, color } = alarmLook(value);
    return { value, name: t(name), count, color };
  });
  // At MOST_TODAY rows there may be more than were fetched, so the chips are told that their
  // counts can be too low. The filter compares with undefined and not for truth, so a code of 0
  // would still count as a choice.
  return (
    <>
      <CountChips
        all={t('All')}
        kinds={kinds}
        hasMore={data.length >= MOST_TODAY}
        value={code}
        onChange={setCode}
        style={styles.chips}
      />
      <FlatList
        data={code === undefined ? data : data.filter(({ aid }) => aid === code)}
        keyExtractor={(_alert, at) => String(at)}
        renderItem={({ item }) => <Alert alert={item} onShow={onShowAlert} />}
        style={styles.list}
      />
    </>
  );
}

function Alert({ alert, onShow }: { alert: AlarmRow; onShow: AlertsTabProps['onShowAlert'] }) {
  const t = useT();
  const { colors, ink } = useTones();
  // A code missing from the table still gets a row, named by its number, such as "#999", in red.
  const { name, color } = alarmLook(alert.aid);
  // The row is disabled when placeOf finds no place, so these coordinates are handed on only for
  // alerts that can be shown. A speed of 87.6 reads "88km/h", and 0 is left out. The time is cut
  // from dat by position, characters 11 to 15: a ten character date, a separator and 14:32:10 give
  // "14:32".
  const { lat, lng, spe } = alert;
  return (
    <Pressable
      accessibilityRole="button"
      disabled={!placeOf(alert)}
      onPress={() => onShow?.(lat, lng)}
      style={({ pressed }) => [styles.alert, { borderTopColor: colors.divider }, pressed && styles.pressed]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <Text variant="small" weight="semibold" color={ink(color)}>
          {t(name)}
        </Text>
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {alert.loc || '---'}
        </Text>
      </View>
      <View style={styles.when}>
        <Text variant="caption">{alert.dat.slice(11, 16)}</Text>
        {spe > 0 && <Text variant="caption" color={ink(TONES.red)}>{`${spe.toFixed(0)}km/h`}</Text>}
      </View>
    </Pressable>
  );
}

/**
 * The list may shrink, so that a long one scrolls inside the sheet and does not push past it. The
 * minimum width of 0 lets the texts give way to the time at the right.
 */
const styles = StyleSheet.create({
  message: { alignItems: 'center', justifyContent: 'center', gap: 8, padding: 16 },
  chips: { gap: 6, paddingHorizontal: 12 },
  list: { flexShrink: 1 },
  alert: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 44,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: 0.6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  texts: { flex: 1, minWidth: 0 },
  when: { alignItems: 'flex-end' },
});
