/*
 * Draws one event as a row of the day's list: category tile, label, place, time, speed and driver,
 * with a badge when files came with it. Icon, colour and label come from the rules the sheet also
 * uses, so both show an event alike. It keeps no state and passes a press on to its owner.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import type { CameraEvent } from '@/fleet/api/cameras';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { Text, TONES, useTones } from '@/kit';

import { CAMERA_COLORS } from '../kit';
import { CategoryTile, Speed } from './parts';
import { getEventMeta, labelOf } from './rules';

/**
 * `onOpen` gets the whole event, as there is no id to look it up by. The time is cut out of `dat`
 * by position: "2024-05-03 08:15:42" gives "08:15:42", and a date alone leaves an empty text and
 * so "--:--". Files of either kind bring the badge, a lone picture too.
 */
export function EventCard({ event, onOpen }: { event: CameraEvent; onOpen: (event: CameraEvent) => void }) {
  const t = useT();
  const { colors, ink } = useTones();
  const meta = getEventMeta(event.event);
  return (
    <Pressable
      role="button"
      onPress={() => onOpen(event)}
      style={({ pressed }) => [styles.card, { backgroundColor: colors.card }, pressed && styles.pressed]}
    >
      <CategoryTile {...meta} size={44} />
      <View style={styles.texts}>
        <Text numberOfLines={2} weight="bold" color={ink(meta.color)}>
          {labelOf(event)}
        </Text>
        <FormattedLoc text={event.loc} color={colors} numberOfLines={1} />
        <View style={styles.facts}>
          <Text variant="caption" tone="quiet">
            {event.dat.slice(11, 19) || '--:--'}
          </Text>
          <Speed kmh={event.spe} variant="caption" />
          <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.driver}>
            {event.drv}
          </Text>
        </View>
      </View>
      {event.files.length > 0 && (
        <View role="img" accessibilityLabel={t('With media')} style={styles.badge}>
          <Icon name="camera" size={16} color={TONES.white} />
        </View>
      )}
    </Pressable>
  );
}

/**
 * `texts` may shrink below its content, so a long label wraps instead of pushing the badge out;
 * `driver` takes the width that time and speed leave.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 8,
    marginHorizontal: 12,
    padding: 12,
    borderRadius: 12,
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  facts: { flexDirection: 'row', gap: 10 },
  driver: { flex: 1 },
  badge: { padding: 6, borderRadius: 14, backgroundColor: CAMERA_COLORS.events },
});
