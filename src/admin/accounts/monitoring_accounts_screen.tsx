import { useState } from 'react';

import { customerDisplayName, listPartners, type BillingCustomer } from '@/billing/api/customers';
import { config } from '@/config';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { isOperator } from '@/core/session/rights';
import { useAuth } from '@/core/session/session';
import { useLoad } from '@/core/state/load';
import { Empty, fmtAmount, IconButton, PickerSheet, TONES, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';
import { ListPage } from '@/kit/records/list_page';

import { AccountCard } from './account_card';
import { ALL, forgetAccounts, keptAccounts, loadAccounts } from './account_lists';

const FAVOURITE = screenFav('MonitoringAccounts', {
  label: 'Monitoring',
  glyph: 'analyticsbarbarschartscomputerdiagramdisplay',
  color: '#0ea5e9',
});
const MOST_PARTNERS = 30;

const searched = (account: BillingCustomer) => [customerDisplayName(account), String(account.id), account.country];

const sum = (accounts: readonly BillingCustomer[], of: 'online' | 'vehicles') =>
  fmtAmount(accounts.reduce((total, account) => total + (account[of] ?? 0), 0));

/** The platform's customers: the way to the trackers of one of them. */
export function MonitoringAccountsScreen({ navigation }: ScreenProps<'MonitoringAccounts'>) {
  const t = useT();
  const mayFilter = isOperator(useAuth().user);
  const [partner, setPartner] = useState(ALL);
  const loaded = useLoad(['accounts', partner], () => loadAccounts(partner));
  const data = loaded.data ?? keptAccounts(partner);
  const accounts = data ?? [];

  return (
    <ListPage
      title={t('Monitoring')}
      favourite={FAVOURITE}
      actions={mayFilter && <PartnerFilter partner={partner} onChange={setPartner} />}
      of={{
        ...loaded,
        data,
        loading: loaded.loading && !keptAccounts(partner),
        reload() {
          forgetAccounts(partner);
          loaded.reload();
        },
      }}
      figures={[
        { label: 'accounts', value: fmtAmount(accounts.length) },
        { label: 'Online', value: sum(accounts, 'online'), color: TONES.green },
        { label: 'Vehicles', value: sum(accounts, 'vehicles') },
      ]}
      placeholder={t('Search customer')}
      searched={searched}
      about={partner}
      renderCard={(account) => (
        <AccountCard
          account={account}
          onPress={() =>
            navigation.navigate('Monitoring', { accountId: account.id, accountName: customerDisplayName(account) })
          }
        />
      )}
      empty={<Empty glyph="users1" />}
    />
  );
}

/** Narrows the list to the accounts that one partner looks after. */
function PartnerFilter({ partner, onChange }: { partner: number; onChange: (partner: number) => void }) {
  const t = useT();
  const { colors, tint } = useTones();
  const [isOpen, setOpen] = useState(false);
  const { data: partners = [] } = useLoad('partners', listPartners);
  const options = partners.slice(0, MOST_PARTNERS).map(({ id, name }) => ({
    value: id,
    label: `${id === config.operatorAccountId ? '★ ' : ''}${name || id}`,
  }));
  return (
    <>
      <IconButton
        glyph="users1"
        label="Filter by partner account"
        color={partner === ALL ? colors.textTertiary : tint}
        onPress={() => setOpen(true)}
      />
      <PickerSheet
        visible={isOpen}
        title={t('Partner')}
        options={[{ value: ALL, label: t('All accounts') }, ...options]}
        value={partner}
        onSelect={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
