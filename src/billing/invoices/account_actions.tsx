import { useState } from 'react';
import { ActivityIndicator } from 'react-native';

import { useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { firstRead } from '@/core/state/soon';
import { useWrite, type Agree } from '@/core/state/write';
import { fmtAmount, IconButton, ListRow, Sheet } from '@/kit';

import { findCustomer } from '../api/customers';
import { flashAccount, recalcCustomerBalance } from '../api/invoices';
import { MONEY } from '../kit';
import { fmtMoney } from '../shared/money';

interface AccountActionsProps {
  customerId: number;
  /** "" where it is not known yet. */
  customerName: string;
}

/** What can be done with a customer's account as a whole: a button of the header, and its sheet. */
export function AccountActions({ customerId, customerName }: AccountActionsProps) {
  const name = customerName || `#${customerId}`;
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const { write, busy, running } = useWrite();
  const close = () => setOpen(false);
  /** What was refused is no use trying again; what got no answer is. */
  const answered = async <Result,>(work: Promise<Result>) => {
    try {
      const result = await work;
      close();
      return result;
    } catch (failure) {
      if (failure instanceof Refused) close();
      throw failure;
    }
  };

  const recalculate = () =>
    write(() => answered(recalcCustomerBalance(customerId)), {
      key: 'recalc',
      about: name,
      title: t('Invoices'),
      refused: 'Recalc not allowed at this time',
      tell: (balance) => ({
        title: t('Invoices'),
        text: `${t('Balance recalculated.')} ${fmtAmount(balance, { decimals: [0, 3] })}`,
      }),
    });
  const flash = async (agree: Agree) => {
    const customer = await firstRead(findCustomer(customerId, customerName));
    const balance = `${t('Balance')}: ${fmtMoney(customer?.balance, customer?.currency)}`;
    await agree({
      title: t('Reset account'),
      text: `${name} · ${balance}\n\n${t('Confirm flash customer account')}`,
      accept: t('Reset account'),
      danger: true,
    });
    return answered(flashAccount(customerId));
  };
  const reset = () =>
    write(flash, {
      key: 'flash',
      about: name,
      title: t('Invoices'),
      refused: 'Failed',
      reasons: { BLOCKED: 'Reset not allowed at this time' },
      tell: { title: t('Invoices'), text: t('Account reset.') },
    });

  const spinner = (key: string) => (running.includes(key) ? <ActivityIndicator aria-hidden /> : undefined);
  return (
    <>
      <IconButton glyph="layout" label="Account actions" onPress={() => setOpen(true)} />
      <Sheet visible={isOpen} onClose={close} title={t('Account actions')} subtitle={name} scroll={false}>
        <ListRow
          glyph="retweet"
          left={spinner('recalc')}
          title={t('Recalc balance')}
          subtitle={t('Recompute the customer outstanding balance')}
          leads={false}
          disabled={busy}
          onPress={recalculate}
        />
        <ListRow
          glyph="flash"
          glyphColor={MONEY.owed}
          left={spinner('flash')}
          title={t('Reset account')}
          subtitle={t('Zero the balance (only if no validated invoice)')}
          leads={false}
          disabled={busy}
          onPress={reset}
        />
      </Sheet>
    </>
  );
}
