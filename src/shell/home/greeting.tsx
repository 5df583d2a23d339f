import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { HomeFeed } from '@/core/taxi/taxi_api';
import { Text } from '@/kit/look/text';
import { Avatar } from '@/kit/widgets/marks';

const NAMELESS = 'T';

interface GreetingProps {
  name: string;
  feed: HomeFeed | undefined;
  onOpenAccount: () => void;
}

export function Greeting({ name, feed, onOpenAccount }: GreetingProps) {
  const t = useT();
  const emoji = feed?.greeting_emoji ? `${feed.greeting_emoji}  ` : '';
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text variant="large" tone="quiet">{`${emoji}${feed?.greeting || t('Hello')},`}</Text>
        <Text accessibilityRole="header" numberOfLines={1} variant="hero" weight="heavy" style={styles.name}>
          {name}
        </Text>
        {feed?.day_label ? (
          <Text numberOfLines={1} variant="small" tone="quiet">
            {feed.day_label}
          </Text>
        ) : null}
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('Account')}
        onPress={onOpenAccount}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Avatar name={[...name.trim()][0] ?? NAMELESS} size={48} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 4 },
  texts: { flex: 1, minWidth: 0 },
  name: { lineHeight: 34 },
  pressed: { opacity: 0.7 },
});
