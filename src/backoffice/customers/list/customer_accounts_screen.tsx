import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { isOperator, mayAdminister } from '@/core/session/rights';
import { useAuth } from '@/core/session/session_context';
import { usePages, type Pages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { changeRecord, removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite, type Agree } from '@/core/state/write';
import { addDays, formatDate } from '@/core/time/days';
import { countOf, Empty, fmtAmount, fmtDate, fmtDay, ListPage, TONES } from '@/kit';
import { useAskMoment } from '@/kit/fields/dates';
import { DELETE, type RowAction } from '@/kit/lists/swipe_row';
import { makeFav } from '@/kit/menu/favourites';

import {
  ACCOUNT_PAGES,
  accountName,
  deleteCustomerAccount,
  extendDeadline,
  findCustomerAccounts,
  getCustomerAccount,
  listCustomerAccounts,
  type ListedAccount,
} from '../../api/customer_accounts';
import { CUSTOMERS } from '../../kit';
import { dayOf, isExpiring, lastDayOf } from '../deadline';
import { AccountCard } from './account_card';
import { ALL, FilterBar } from './filter_bar';

/** Everybody who has an account with the platform, by name. */
export function CustomerAccountsScreen({ navigation }: ScreenProps<'CustomerAccounts'>) {
  const t = useT();
  const { user } = useAuth();
  const mayEdit = mayAdminister(user);
  const [filters, setFilters] = useState(ALL);
  const { wanted: query, field: search } = useSearch();
  const accounts = usePages(
    [filters.acctype, filters.enabled, filters.partner, query],
    ({ start, limit }) => listCustomerAccounts({ ...filters, query, start, limit }),
    ACCOUNT_PAGES,
  );
  useReloadOnFocus(accounts);
  const { extend, askToDelete, running } = useAccountChanges(accounts);

  const actionsOf = (account: ListedAccount): readonly RowAction[] => {
    if (!mayEdit) return [];
    const { id } = account;
    const name = accountName(account);
    const setUp = () => navigation.navigate('CustomerAccountSettings', { id, name });
    return [
      { label: 'Deadline', glyph: 'calendar', color: TONES.darkGreen, onPress: () => extend(account) },
      { label: 'Setup', glyph: 'cog', color: '#0e7490', onPress: setUp },
      ...(isOperator(user) ? [{ ...DELETE, onPress: () => askToDelete(account) }] : []),
    ];
  };

  const rows = accounts.data ?? [];
  const count = (is: (account: ListedAccount) => boolean) => rows.filter(is).length;
  const [expiring, locked] = [count(isExpiring), count((account) => account.locked)];

  return (
    <ListPage
      title={t('Customers')}
      subtitle={(shown) => `${fmtAmount(shown)}/${fmtAmount(accounts.total)}`}
      favourite={makeFav('CustomerAccounts')}
      figures={[
        { label: 'Accounts', value: countOf(accounts), apart: true, color: CUSTOMERS.accent },
        { label: 'Vehicles', value: fmtAmount(rows.reduce((sum, { vehicles }) => sum + vehicles, 0)) },
        { label: 'Expiring', value: expiring, color: expiring ? TONES.amber : undefined },
        { label: 'Locked', value: locked, color: locked ? TONES.red : undefined },
      ]}
      of={accounts}
      filter={{ chips: <FilterBar value={filters} onChange={setFilters} />, chosen: JSON.stringify(filters) }}
      placeholder={t('Search a customer...')}
      search={search}
      heavy
      renderCard={(account) => (
        <AccountCard
          account={account}
          actions={actionsOf(account)}
          busy={running.includes(String(account.id))}
          onPress={
            mayEdit
              ? () => navigation.navigate('CustomerAccountEdit', { id: account.id, name: accountName(account) })
              : undefined
          }
        />
      )}
      empty={<Empty title={t('No customer')} subtitle={t('No account matches these filters.')} />}
      onAdd={mayEdit ? () => navigation.navigate('CustomerAccountEdit') : undefined}
    />
  );
}

/** What can be done to an account without opening it. */
function useAccountChanges(accounts: Pages<ListedAccount>) {
  const t = useT();
  const ask = useAskMoment();
  const { write, running } = useWrite({ parallel: true });
  const change = (account: ListedAccount) => ({
    key: String(account.id),
    about: accountName(account),
    title: t('Customers'),
    refused: 'Failed' as const,
    ended: accounts.reloadQuietly,
  });
  return {
    running,
    async extend(account: ListedAccount) {
      const tomorrow = addDays(new Date(), 1);
      const title = `${t('Deadline')}: ${accountName(account)}`;
      const last = dayOf(lastDayOf(account));
      const value = last && last > tomorrow ? last : tomorrow;
      const day = await ask({ mode: 'date', title, value, earliest: tomorrow });
      if (!day) return;
      const read = async () => {
        const found = await getCustomerAccount(account.id);
        return found && { expire: lastDayOf(found) };
      };
      const store = (agree: Agree) =>
        changeRecord({
          of: account.id,
          was: {},
          edited: { expire: formatDate(day) },
          read,
          async send({ expire }, { expire: before = '' }) {
            // Whoever has paid for longer, or without an end, would be locked out before his time.
            const text = `${before ? fmtDay(before) : t('Not set')} → ${fmtDate(day)}`;
            if (!before || expire < before) await agree({ title, text, danger: true });
            await extendDeadline(account.id, expire);
          },
        });
      write(store, {
        ...change(account),
        done: (deadline) =>
          accounts.change((rows) =>
            rows.map((row) => (row.id === account.id ? { ...row, ...deadline, is_expire: true } : row)),
          ),
      });
    },
    askToDelete(account: ListedAccount) {
      const { isCompany, name, mobile, email } = account;
      // Many share their name with another customer.
      const whose = [accountName(account), isCompany && name, mobile || email].filter(Boolean).join('\n');
      const purges = t('This purges every table of this customer. This cannot be undone.');
      const isLeft = async () => {
        const found = await findCustomerAccounts(accountName(account));
        return found.some(({ id }) => id === account.id);
      };
      write(() => removeRecord(() => deleteCustomerAccount(account.id), isLeft), {
        ...change(account),
        ask: { title: t('Delete'), text: `${whose}\n\n${purges}`, accept: t('Delete'), danger: true },
        done: () => accounts.change((rows) => rows.filter(({ id }) => id !== account.id)),
      });
    },
  };
}
