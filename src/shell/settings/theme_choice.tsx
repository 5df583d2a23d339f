import { Pressable, StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { Text, useTones } from '@/kit';

const MODES = [
  { mode: 'auto', label: 'Auto', icon: 'custom_maps' },
  { mode: 'light', label: 'Light mode', icon: 'weather' },
  { mode: 'dark', label: 'Dark mode', icon: 'bell2' },
] as const;

export function ThemeChoice() {
  const t = useT();
  const { mode: present, setMode, isDark } = useTheme();
  const { colors, quiet, tint } = useTones();
  return (
    <View style={styles.choice}>
      <Text variant="small" weight="semibold">
        {t('Appearance')}
      </Text>
      <View role="radiogroup" aria-label={t('Appearance')} style={styles.modes}>
        {MODES.map(({ mode, label, icon }) => {
          const isChosen = mode === present;
          const color = isChosen ? tint : quiet;
          return (
            <Pressable
              key={mode}
              role="radio"
              aria-checked={isChosen}
              onPress={() => setMode(mode)}
              style={({ pressed }) => [
                styles.mode,
                isChosen
                  ? { borderColor: tint, backgroundColor: colors.primaryLight }
                  : { borderColor: colors.border, backgroundColor: colors.surface },
                pressed && styles.pressed,
              ]}
            >
              <Icon name={icon} size={20} color={color} />
              <Text variant="caption" weight="semibold" color={isChosen ? tint : colors.text} style={styles.name}>
                {t(label)}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {present === 'auto' && (
        <Text variant="caption" tone="quiet" style={styles.note}>
          {fill(t('Follows system mode ({0} currently)'), t(isDark ? 'dark' : 'light'))}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { gap: 10 },
  modes: { flexDirection: 'row', gap: 8 },
  mode: {
    flex: 1,
    minHeight: 68,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: 6,
    borderWidth: 1.5,
    borderRadius: 12,
  },
  name: { textAlign: 'center' },
  pressed: { opacity: 0.7 },
  note: { lineHeight: 17 },
});
