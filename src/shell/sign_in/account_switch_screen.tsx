import { useDeferredValue, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useAuth } from '@/core/session/session';
import { Icon } from '@/core/theme/icon';
import { Empty, IconButton, InnerText, LoadedList, Screen, Text, useTones } from '@/kit';
import { SearchBar } from '@/kit/widgets';

import { findAccounts, statusOf } from './account_list';
import { useAccountSwitch } from './use_account_switch';

/** Lets a partner continue as one of its client accounts. */
export function AccountSwitchScreen({ navigation }: ScreenProps<'AccountSwitch'>) {
  const t = useT();
  const { colors, error } = useTones();
  const { logout } = useAuth();
  const [search, setSearch] = useState('');
  const { accounts, switchingId, switchTo } = useAccountSwitch(() => {
    // Whoever left meanwhile keeps the screen that they went to.
    if (navigation.isFocused()) navigation.goBack();
  });

  const known = accounts.data ?? [];
  const online = known.reduce((sum, { on }) => sum + on, 0);
  const vehicles = known.reduce((sum, { cnt }) => sum + cnt, 0);
  const totals = `${known.length} ${t('accounts')} — ${online}/${vehicles} ${t('vehicles online')}`;

  return (
    <Screen
      title={t('Select an account')}
      subtitle={
        accounts.data && (
          <Text variant="note" tone="quiet" style={styles.totals}>
            {totals}
          </Text>
        )
      }
      onBack={navigation.goBack}
      onRefresh={accounts.reload}
      refreshing={accounts.loading}
      actions={<IconButton glyph="logout" label="Logout" color={error} onPress={() => void logout().catch(() => {})} />}
      scroll={false}
    >
      <View style={[styles.search, { backgroundColor: colors.surface }]}>
        <SearchBar value={search} onChangeText={setSearch} placeholder={t('Search an account...')} />
      </View>
      <LoadedList
        of={accounts}
        rows={findAccounts(known, useDeferredValue(search))}
        keyOf={({ id }) => id}
        empty={<Empty title={t('No account found')} />}
        withReason
        renderItem={(account) => (
          <AccountRow
            account={account}
            switching={switchingId === account.id}
            disabled={account.locked === 1 || switchingId !== undefined}
            onPress={() => void switchTo(account)}
          />
        )}
      />
    </Screen>
  );
}

interface AccountRowProps {
  account: PartnerAccount;
  switching: boolean;
  disabled: boolean;
  onPress: () => void;
}

function AccountRow({ account, switching, disabled, onPress }: AccountRowProps) {
  const { colors, quiet, error, ink } = useTones();
  const status = statusOf(account);
  const tint = { expired: error, locked: quiet, active: colors.online }[status];
  const partner = account.ty === 1;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${account.nm}, ID ${account.id}, ${account.on}/${account.cnt}`}
      aria-busy={switching}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: pressed ? colors.surfaceSecondary : colors.surface, borderBottomColor: colors.divider },
        status === 'locked' && styles.locked,
      ]}
    >
      <View style={[styles.badge, { backgroundColor: `${tint}22` }]}>
        <Icon name={partner ? 'accountsacquireraffiliateagreementallienceaud' : 'user'} size={20} color={tint} />
      </View>
      <View style={styles.names}>
        <Text numberOfLines={1} variant="large" weight="semibold" color={status === 'expired' ? error : colors.text}>
          {account.nm}
        </Text>
        <Text variant="caption" tone="quiet">{`ID: ${account.id}`}</Text>
      </View>
      <View style={styles.figures}>
        <Text variant="caption" tone="quiet">
          <InnerText variant="body" weight="bold" color={ink(colors.online)}>
            {account.on}
          </InnerText>
          {`/${account.cnt}`}
        </Text>
        {account.dis > 0 && <Text variant="caption" tone="error">{`${account.dis} off`}</Text>}
      </View>
      {switching ? (
        <ActivityIndicator aria-hidden size="small" />
      ) : (
        <Icon name="arrow-right1" size={15} color={quiet} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  totals: { textAlign: 'center' },
  search: { paddingHorizontal: 12, paddingVertical: 8 },
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  locked: { opacity: 0.6 },
  badge: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  names: { flex: 1, minWidth: 0 },
  figures: { alignItems: 'flex-end' },
});
