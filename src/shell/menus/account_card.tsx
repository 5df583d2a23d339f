/*
 * Shows the signed-in user in one row: an initial, the name and the company. A spinner joins them
 * while `loading` is set, and a user whose `partner` is 1 also gets a button that leads to the
 * account switch. The card holds no state of its own and navigates through `openByName`, so it
 * needs no navigation prop.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { openByName } from '@/core/navigation/navigation';
import type { SessionUser } from '@/core/session/session';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';
import { Avatar } from '@/kit/widgets';

interface AccountCardProps {
  user: SessionUser;
  /** The account's menu is on its way. */
  loading: boolean;
}

/** Who is signed in, and a partner's way to the next client. */
export function AccountCard({ user, loading }: AccountCardProps) {
  const t = useT();
  const { theme } = useTheme();
  const { colors, tint } = useTones();
  // Spreading the trimmed name splits it by code points, so a first character made of two UTF-16
  // units is not cut in half as `username[0]` would do. Trimming comes first, so that "  fleet"
  // gives "f" and not a space.
  return (
    <View style={[styles.card, theme.shadows.sm, { backgroundColor: colors.surface }]}>
      <Avatar name={[...user.username.trim()][0]} size={44} />
      <View style={styles.names}>
        <Text numberOfLines={1} variant="large" weight="bold">
          {user.username}
        </Text>
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {user.company}
        </Text>
      </View>
      {loading && <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />}
      {user.partner === 1 && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Switch account')}
          onPress={() => openByName('AccountSwitch')}
          style={({ pressed }) => [styles.change, { borderColor: colors.border }, pressed && styles.pressed]}
        >
          <Icon name="switch" size={14} color={tint} />
          <Text variant="small" weight="semibold" tone="tint">
            {t('Change')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * `names` takes the room that is left and, with `minWidth: 0`, may become narrower than its text,
 * so a long name is cut to one line and the button keeps its place.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderRadius: 14 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  change: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 10,
  },
  pressed: { opacity: 0.6 },
});
