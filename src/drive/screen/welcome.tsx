/*
 * Asks, before any drive has begun, whether a vehicle or the phone itself is to be followed. The
 * two cards only call back to the parent, which decides what happens next; nothing is stored here.
 * Texts are handed to the cards as keys and translated inside them.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

interface WelcomeProps {
  onVehicle: () => void;
  onPhone: () => void;
}

/** While no drive is under way: what is to be followed? */
export function Welcome({ onVehicle, onPhone }: WelcomeProps) {
  const t = useT();
  const { ink } = useTones();
  // The inset keeps the page clear of the status bar; the sum replaces the style's own padding of
  // 20 at the top only.
  const { top } = useInsets();
  return (
    <ScrollView contentContainerStyle={[styles.page, { paddingTop: top + 24 }]}>
      <Icon name="mobile_direction" size={80} color={ink(TONES.green)} />
      <View style={styles.titles}>
        <Text accessibilityRole="header" variant="display" weight="heavy">
          {t('Drive')}
        </Text>
        <Text tone="quiet" style={styles.middle}>
          {t('Driving safety assistant')}
        </Text>
      </View>
      <View style={styles.choices}>
        <Choice
          icon="road-truck"
          color={TONES.blue}
          title="My vehicle"
          hint="With tracking device"
          onPress={onVehicle}
        />
        <Choice icon="mobile3" color={TONES.green} title="My phone" hint="Phone as tracker" onPress={onPhone} />
      </View>
    </ScrollView>
  );
}

/**
 * The colour is used as it is for the border, but goes through ink() for the icon.
 */
interface ChoiceProps {
  icon: GlyphName;
  color: string;
  title: TextKey;
  hint: TextKey;
  onPress: () => void;
}

/**
 * The label given to the screen reader is the title alone, so the hint is there for the eye only.
 * In the style list the pressed background has to come last, since later entries win over earlier
 * ones.
 */
function Choice({ icon, color, title, hint, onPress }: ChoiceProps) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(title)}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        { backgroundColor: colors.surface, borderColor: color },
        pressed && { backgroundColor: colors.surfaceSecondary },
      ]}
    >
      <Icon name={icon} size={34} color={ink(color)} />
      <Text weight="bold" style={styles.middle}>
        {t(title)}
      </Text>
      <Text variant="caption" tone="quiet" style={styles.middle}>
        {t(hint)}
      </Text>
    </Pressable>
  );
}

/**
 * flexGrow lets the page fill the screen and centre its content, yet grow and scroll once the
 * content is taller. The cards share the width evenly: at the full 440 each gets (440 - 12) / 2 =
 * 214, on a screen 320 wide each gets (320 - 40 - 12) / 2 = 134.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 20 },
  titles: { alignItems: 'center', gap: 4 },
  middle: { textAlign: 'center' },
  choices: { flexDirection: 'row', gap: 12, width: '100%', maxWidth: 440 },
  choice: {
    flex: 1,
    minHeight: 140,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 12,
    borderWidth: 1,
    borderRadius: 16,
  },
});
