/** The invoices that a payment can be for. */
import { StyleSheet, View } from 'react-native';

import { ListRow, Text } from '@/kit';
import { CheckMark } from '@/kit/fields/check_box';

import type { UnpaidInvoice } from '../api/payments';
import { fmtMoney, toCents } from '../shared/money';

type Choice = Omit<UnpaidInvoice, 'remaining'> & { remaining: number | undefined };

/** The unpaid ones, then those that the payment named already. Nothing is due of them, or it could not be read. */
export function invoicesToChoose(unpaid: readonly UnpaidInvoice[] | undefined, named: readonly string[]): Choice[] {
  const others = named.filter((number) => !unpaid?.some((invoice) => invoice.number === number));
  const remaining = unpaid && 0;
  return [...(unpaid ?? []), ...others.map((number) => ({ number, descript: '', remaining, total: 0 }))];
}

export const sumOfChosen = (unpaid: readonly UnpaidInvoice[] = [], chosen: readonly string[]) =>
  toCents(unpaid.reduce((sum, { number, remaining }) => sum + (chosen.includes(number) ? remaining : 0), 0));

interface InvoiceRowProps {
  invoice: Choice;
  unit: string;
  isChosen: boolean;
  onPress: () => void;
}

export function InvoiceRow({ invoice, unit, isChosen, onPress }: InvoiceRowProps) {
  const { number, descript, remaining, total } = invoice;
  return (
    <ListRow
      title={`#${number}`}
      subtitle={descript}
      left={<CheckMark checked={isChosen} />}
      right={
        <View style={styles.amounts}>
          <Text variant="small" weight="semibold">
            {fmtMoney(remaining, unit)}
          </Text>
          {total > 0 && total !== remaining && (
            <Text variant="note" tone="quiet">
              / {fmtMoney(total, unit)}
            </Text>
          )}
        </View>
      }
      selected={isChosen}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ amounts: { alignItems: 'flex-end' } });
