import { StyleSheet, View } from 'react-native';

import { useT, type Translate } from '@/core/i18n';
import { Fact, fmtAmount, Pill, TONES } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import { accountName, type ListedAccount } from '../../api/customer_accounts';
import { CUSTOMERS } from '../../kit';
import { deadlineOf } from '../deadline';

interface AccountCardProps {
  account: ListedAccount;
  actions: readonly RowAction[];
  busy: boolean;
  /** Left out for who may only look. */
  onPress?: () => void;
}

export function AccountCard({ account, ...row }: AccountCardProps) {
  const t = useT();
  const { isCompany, name, email, mobile, vehicles, subusers, managers_names, balance, packagename } = account;
  const deadline = deadlineOf(account);
  const title = accountName(account);
  const contact = isCompany ? name : mobile || email;
  return (
    <SwipeCard
      {...row}
      title={title}
      name={contact ? `${title}, ${contact}` : title}
      subtitle={contact || '—'}
      sign={{ glyph: isCompany ? 'users1' : 'user', color: account.active ? CUSTOMERS.accent : TONES.gray }}
      pill={stateOf(account, t)}
    >
      <View style={styles.line}>
        <Fact glyph="deliveryroadtransporttransportationtruckvehic" text={vehicles} label="Vehicles" />
        <Fact glyph="users1" text={subusers} label="Sub-users" />
        <View style={styles.rest}>
          {managers_names ? <Fact text={managers_names} color={CUSTOMERS.accent} bold /> : null}
        </View>
        {balance !== 0 && <Fact text={fmtAmount(balance)} color={balance > 0 ? TONES.darkRed : TONES.darkGreen} bold />}
      </View>
      {packagename || deadline ? (
        <View style={styles.line}>
          <View style={styles.rest}>{packagename ? <Pill title={packagename} color={TONES.violet} /> : null}</View>
          {deadline && (
            <Fact text={`${t(deadline.label)} ${deadline.day}`} color={deadline.color} bold={Boolean(deadline.color)} />
          )}
        </View>
      ) : null}
    </SwipeCard>
  );
}

function stateOf({ active, locked }: ListedAccount, t: Translate) {
  if (locked) return { title: t('Locked'), color: TONES.red, filled: true };
  return active ? undefined : { title: t('Disabled'), color: TONES.gray };
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  rest: { flex: 1, minWidth: 0 },
});
