/*
 * Draws one alarm as a row: a pressable part with tile, name, place and facts, and next to it a
 * badge for those alarms that isCameraAlarm accepts. The badge lies outside the Pressable, so
 * pressing it calls onViewMedia and not onOpen as well. Nothing is kept here; look, place and time
 * come from the caller ready to show.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Text, TONES, useTones } from '@/kit';

import type { AlarmRow } from '../api/alarms';
import { AdasMediaBadgeComponent } from './capture_badge';
import type { Media } from './captures';
import { isCameraAlarm, type AlarmLook } from './looks';
import { AlarmTile } from './parts';

interface AlarmCardProps {
  alarm: AlarmRow;
  look: AlarmLook;
  /**
   * Drawn as it is inside a View, so text has to come wrapped in a Text: React Native does not
   * take bare strings there.
   */
  place: ReactNode;
  time: string;
  square?: boolean;
  onOpen: (alarm: AlarmRow) => void;
  onViewMedia: (media: Media) => void;
}

/** One alarm in a list, with its capture beside it: the card and the capture are two controls. */
export function AlarmCard({ alarm, look, place, time, square, onOpen, onViewMedia }: AlarmCardProps) {
  const { colors, ink } = useTones();
  // Speed shows only above zero and is rounded: 62.5 gives "63 km/h", 0 gives no speed at all. The
  // badge gets ch1 alone; the second channel is left to the detail sheet.
  return (
    <View style={[styles.card, { backgroundColor: colors.card }]}>
      <Pressable
        accessibilityRole="button"
        onPress={() => onOpen(alarm)}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        <AlarmTile look={look} square={square} />
        <View style={styles.texts}>
          <Text numberOfLines={2} weight="bold" color={ink(look.color)}>
            {look.name}
          </Text>
          {place}
          <View style={styles.facts}>
            <Text variant="caption" tone="quiet" style={styles.fact}>
              {time}
            </Text>
            {alarm.spe > 0 && (
              <Text
                variant="caption"
                weight="bold"
                color={ink(TONES.red)}
                style={styles.fact}
              >{`${Math.round(alarm.spe)} km/h`}</Text>
            )}
            {alarm.drv ? (
              <Text numberOfLines={1} variant="caption" tone="quiet" style={[styles.fact, styles.driver]}>
                {alarm.drv}
              </Text>
            ) : null}
          </View>
        </View>
      </Pressable>
      {isCameraAlarm(alarm.aid) && (
        <AdasMediaBadgeComponent
          filename={alarm.ch1}
          vindex={alarm.vindex}
          about={`${look.name}, ${time}`}
          onViewMedia={(url, type) => onViewMedia({ url, type })}
        />
      )}
    </View>
  );
}

/**
 * The main part takes the width that the badge leaves, and minWidth 0 lets it become narrower than
 * its content, so a long name is wrapped or cut and does not push the badge out.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginHorizontal: 12,
    marginTop: 8,
    paddingRight: 12,
    borderRadius: 12,
  },
  main: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 72,
    padding: 12,
    paddingRight: 0,
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10 },
  fact: { fontVariant: ['tabular-nums'] },
  driver: { flexShrink: 1 },
});
