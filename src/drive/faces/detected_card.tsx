import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Block, Button, Text, useTones } from '@/kit';

import type { FaceMatch } from './face_store';
import { describeMatch } from './seen';

interface DetectedCardProps {
  match: FaceMatch | undefined;
  /** Why nobody can be recognised now. */
  hindrance?: string;
  action: { title: string; onPress: () => void; disabled?: boolean; busy?: boolean };
}

/** Who is before the camera. */
export function DetectedCard({ match, hindrance, action }: DetectedCardProps) {
  const t = useT();
  const { quiet, ink } = useTones();
  const { name, detail, color } = describeMatch(match, t);
  return (
    <Block title={t('DRIVER DETECTED')}>
      <View accessibilityLiveRegion="polite" style={styles.seen}>
        <Icon glyph="user" size={36} color={color ? ink(color) : quiet} />
        <View style={styles.texts}>
          <Text numberOfLines={2} variant="large" weight="bold">
            {name}
          </Text>
          <Text variant="caption" tone="quiet">
            {hindrance ?? detail}
          </Text>
        </View>
      </View>
      <Button {...action} />
    </Block>
  );
}

const styles = StyleSheet.create({
  seen: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
