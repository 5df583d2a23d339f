import { useState } from 'react';

import { customerDisplayName, listPartners } from '@/billing/api/customers';
import { config } from '@/config';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { isOperator } from '@/core/session/rights';
import { useAuth } from '@/core/session/session';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { countOf, Empty, fmtAmount, IconButton, ListPage, PickerSheet, TONES, useTones } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { AccountCard } from './account_card';
import { ACCOUNT_PAGES, ALL, forgetAccounts, readAccounts } from './account_lists';

/** The platform's customers: the way to the trackers of one of them. */
export function MonitoringAccountsScreen({ navigation }: ScreenProps<'MonitoringAccounts'>) {
  const t = useT();
  const mayFilter = isOperator(useAuth().user);
  const [partner, setPartner] = useState(ALL);
  const accounts = usePages(['accounts', partner], (asked) => readAccounts(partner, asked), ACCOUNT_PAGES);
  const sum = (what: 'online' | 'vehicles') =>
    fmtAmount((accounts.data ?? []).reduce((total, account) => total + (account[what] ?? 0), 0));
  const reload = () => {
    forgetAccounts();
    accounts.reload();
  };

  return (
    <ListPage
      title={t('Monitoring')}
      favourite={makeFav('MonitoringAccounts')}
      actions={mayFilter && <PartnerFilter partner={partner} onChange={setPartner} />}
      of={{ ...accounts, reload }}
      figures={[
        { label: 'accounts', value: countOf(accounts), apart: true },
        { label: 'Online', value: sum('online'), color: TONES.green },
        { label: 'Vehicles', value: sum('vehicles') },
      ]}
      placeholder={t('Search customer')}
      searched={(account) => [customerDisplayName(account), String(account.id), account.country]}
      filter={{ chips: null, chosen: String(partner) }}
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
  const options = partners.map(({ id, name }) => ({
    value: id,
    name: `${id === config.operatorAccountId ? '★ ' : ''}${name || id}`,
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
        options={[{ value: ALL, label: 'All accounts' }, ...options]}
        value={partner}
        onSelect={onChange}
        onClose={() => setOpen(false)}
        searchable={options.length > 8}
      />
    </>
  );
}
