/*
 * Opens the money pages and picks the entries by who is signed in. A customer gets links bound to
 * his own account, others get the general lists, and a sub-user without customers is sent on to
 * his bonus page. That count comes first and holds back the menu until it is known. Refreshing
 * goes through a billing event instead of a direct reading.
 */
import { useEffect, useState } from 'react';

import { useBillingAccess } from '@/core/billing/billing';
import { emitBilling } from '@/core/billing/changes';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { Loading } from '@/kit';
import type { MenuEntry } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';
import { PerformanceBonusCard } from '@/organizer/shared/bonus_card';

import { listCustomers } from '../api/customers';
import { BANK_SIGN, BILLING_ACCENT, MONEY } from '../kit';
import { InvoicesOverview } from './overview/invoices_overview';
import { readKeptFigures } from './overview/kept_figures';

/** How long the menu shows that it reads again: the overview tells the rest. */
const REFRESHES = 1200;

/** The entry to all that is about money. */
export function InvoicesMenuScreen({ navigation }: ScreenProps<'InvoicesMenu'>) {
  const { user } = useAuth();
  const { isReadOnly, isSubUser, ownAccountId } = useBillingAccess();
  const owner = useKeyName('customers') ?? '';
  // Asked just for sub-users who may write; for others the key is null. A kept count such as 3
  // answers without a request, while a missing one or a kept 0 goes on to the server, so an old 0
  // alone sends nobody away.
  const count = useLoad(isSubUser && !isReadOnly ? 'has customers' : null, () => countCustomers(owner), {
    // Nobody is taken off the page that he works on.
    once: true,
  });

  // Who has no customer finds nothing here but his own bonus.
  const { subid = 0, username = '' } = user ?? {};
  // Compared with 0 itself: after a failed reading the count is undefined, and the menu stays.
  const hasNone = count.data === 0;
  // Navigation is a side effect and has to wait until the render is done. `replace` takes the menu
  // off the stack, or going back would land here and redirect again.
  useEffect(() => {
    if (hasNone) navigation.replace('PerformanceBonus', { mode: 'self', employeeId: subid, employeeName: username });
  }, [hasNone, navigation, subid, username]);

  const [refreshing, setRefreshing] = useState(false);
  // The cleanup stops the timer when the screen goes away. A second refresh within the 1200 ms
  // does not prolong it, because the state is already true and the effect does not run again.
  useEffect(() => {
    if (!refreshing) return;
    const timer = setTimeout(() => setRefreshing(false), REFRESHES);
    return () => clearTimeout(timer);
  }, [refreshing]);
  // Ends by the timer and not by an answer, so the spinner says nothing about whether the reading
  // succeeded.
  const refresh = () => {
    setRefreshing(true);
    emitBilling('summary');
  };

  // `hasNone` is included because the redirect runs after this render; without it the full menu
  // would flash up first.
  if (count.loading || hasNone) {
    return (
      <MenuScreen title="Invoices Manager" favourite="InvoicesMenu" sections={[]}>
        <Loading />
      </MenuScreen>
    );
  }
  return (
    <MenuScreen
      title="Invoices Manager"
      favourite="InvoicesMenu"
      sections={[{ items: isReadOnly ? ownEntries(ownAccountId) : ENTRIES }]}
      onRefresh={refresh}
      refreshing={refreshing}
    >
      <PerformanceBonusCard />
      <InvoicesOverview />
    </MenuScreen>
  );
}

/** Those whom the device has kept from the last visit spare the user a wait. */
const countCustomers = async (owner: string) =>
  (await readKeptFigures(owner))?.figures.clients || (await listCustomers({ limit: 1 })).total;

/**
 * Shared by both lists of entries, so that label, glyph and colour stay the same while description
 * and target differ.
 */
const INVOICES = {
  label: 'Invoices',
  glyph: 'bankingbudgetbusinesscalccalculatecalculation',
  color: BILLING_ACCENT,
} as const;
const PAYMENTS = { label: 'Payments', glyph: 'businessfinanceloanpaymentsalary', color: MONEY.paid } as const;

const ENTRIES: readonly MenuEntry[] = [
  {
    label: 'Customers Manager',
    desc: 'Customer-pivot list (Vantoro layout)',
    glyph: 'user',
    color: '#0e7490',
    screen: 'CustomersManager',
  },
  { ...INVOICES, desc: 'Bills with status', screen: 'InvoicesList' },
  { ...PAYMENTS, desc: 'Payment history', screen: 'PaymentsList' },
  { ...BANK_SIGN, label: 'Banks', desc: 'Bank reconciliation', screen: 'BanksList' },
];

/**
 * Built for the given customer, because these entries must carry his id: they navigate by
 * `action`, where the general ones just name a `screen`.
 */
const ownEntries = (customerId: number): MenuEntry[] => [
  { ...INVOICES, desc: 'Your invoices', action: () => navigate('InvoicesList', { customerId }) },
  { ...PAYMENTS, desc: 'Your payments', action: () => navigate('PaymentsList', { customerId }) },
];
