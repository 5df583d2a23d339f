/*
 * Draws a form row that turns a setting on or off. It keeps no state: a press hands the opposite
 * of `value` to `onChange`, and the knob moves only when the caller passes the new value back.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called, type TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

type FormSwitchProps = Called & {
  value: boolean;
  onChange: (value: boolean) => void;
  hint?: TextKey;
  /** In place of a hint, shown as given. */
  note?: string;
  /**
   * Colours the knob and its track while on. The track appends `88` to the tint as its opacity,
   * 136 of 255 or about half, so the tint has to be a hex colour of six digits.
   */
  accent?: string;
  disabled?: boolean;
};

/** The whole row is the switch: its own part would be too small for a thumb. */
export function FormSwitch({ value, onChange, accent, disabled, ...texts }: FormSwitchProps) {
  const t = useT();
  const title = titleOf(t, texts);
  // A note wins over the hint even when it is empty, since `??` passes over only null and
  // undefined; the second line is then left out.
  const note = texts.note ?? t(texts.hint);
  const { colors, tint } = useTones(accent);
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={title}
      aria-checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={({ pressed }) => [
        styles.row,
        { borderTopColor: colors.divider },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <View style={styles.texts}>
        <Text variant="small" weight="semibold">
          {title}
        </Text>
        {note ? (
          <Text variant="note" tone="quiet" style={styles.hint}>
            {note}
          </Text>
        ) : null}
      </View>
      <View style={[styles.track, { backgroundColor: value ? `${tint}88` : colors.disabled }]}>
        <View style={[styles.knob, value ? { backgroundColor: tint, marginLeft: 20 } : styles.off]} />
      </View>
    </Pressable>
  );
}

/**
 * The track is 44 wide with a padding of 2 on both sides, which leaves 40 for a knob of 20. The
 * left margin of 20 set in `FormSwitch` therefore brings it exactly to the right end, and has to
 * follow when one of these widths changes.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.5 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  hint: { lineHeight: 16 },
  track: { width: 44, height: 24, borderRadius: 12, padding: 2 },
  knob: { width: 20, height: 20, borderRadius: 10 },
  off: { backgroundColor: TONES.white },
});
