import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { openByName } from '@/core/navigation/navigation';
import type { SessionUser } from '@/core/session/session';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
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
  const { colors, quiet, tint } = useTones();
  return (
    <View style={[styles.card, theme.shadows.sm, { backgroundColor: colors.surface }]}>
      <Avatar name={[...user.username.trim()][0]} size={44} />
      <View style={styles.names}>
        <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
          {user.username}
        </Text>
        <Text numberOfLines={1} style={[styles.company, { color: quiet }]}>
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
          <Text style={[styles.changeText, { color: tint }]}>{t('Change')}</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderRadius: 14 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontSize: 15, fontWeight: '700' },
  company: { fontSize: 12 },
  change: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 10,
  },
  changeText: { fontSize: 13, fontWeight: '600' },
  pressed: { opacity: 0.6 },
});
