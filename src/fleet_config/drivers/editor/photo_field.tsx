/*
 * Shows a round photo that is itself the button for picking another one. The picked photo goes to
 * onPick and comes back through uri, so the parent holds the choice and nothing is kept here.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import { pickPhoto } from '@/platform/photo_picker';

import { RoundPhoto } from '../driver_photo';

/**
 * Derived from pickPhoto without its empty result, so onPick is called with a real photo only.
 */
type Photo = NonNullable<Awaited<ReturnType<typeof pickPhoto>>>;

interface PhotoFieldProps {
  uri: string | undefined;
  onPick: (photo: Photo) => void;
}

/**
 * Photo, blank circle and glyph all scale with this; the glyph takes half, 52.
 */
const SIZE = 104;

export function PhotoField({ uri, onPick }: PhotoFieldProps) {
  const t = useT();
  const { colors, quiet, fill } = useTones();
  // The failure handler is the second argument of then, so it answers for the picker alone and not
  // for an error thrown inside onPick.
  const choose = () =>
    pickPhoto().then(
      (photo) => photo && onPick(photo),
      () => Alert.alert(t('Error'), t('Photo could not be added')),
    );
  return (
    <Pressable
      accessibilityRole="button"
      onPress={choose}
      style={({ pressed }) => [styles.field, pressed && styles.pressed]}
    >
      <View>
        <RoundPhoto uri={uri} size={SIZE}>
          <View style={[styles.blank, { backgroundColor: colors.surfaceSecondary }]}>
            <Icon glyph="driver" size={SIZE / 2} color={quiet} />
          </View>
        </RoundPhoto>
        <View style={[styles.mark, { backgroundColor: fill, borderColor: colors.background }]}>
          <Icon glyph={UI_GLYPHS.edit} size={13} color={TONES.white} />
        </View>
      </View>
      <Text variant="caption" tone="quiet">
        {t('Tap to change photo')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  field: { alignSelf: 'center', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.6 },
  blank: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  mark: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
