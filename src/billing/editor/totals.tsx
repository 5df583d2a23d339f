import { useT } from '@/core/i18n';
import { Block, InfoRow, Text } from '@/kit';

import { MONEY } from '../kit';
import type { InvoiceTotals } from '../shared/lines';
import { fmtMoney } from '../shared/money';

interface TotalsProps {
  totals: InvoiceTotals;
  /** A ratio. */
  vat: number;
  unit: string;
}

/** What the document comes to, as it is typed. */
export function Totals({ totals, vat, unit }: TotalsProps) {
  const t = useT();
  const { ht, discount_amount, vat_amount, ttc } = totals;
  return (
    <Block title={t('Total')}>
      <InfoRow label="Subtotal (HT)" value={fmtMoney(ht, unit)} />
      {discount_amount > 0 && (
        <InfoRow label="Discount" value={`- ${fmtMoney(discount_amount, unit)}`} color={MONEY.owed} />
      )}
      <InfoRow name={`${t('VAT')} (${(vat * 100).toFixed(2)}%)`} value={fmtMoney(vat_amount, unit)} />
      <InfoRow
        label="Total (TTC)"
        value={
          <Text variant="heading" weight="bold" tone="tint">
            {fmtMoney(ttc, unit)}
          </Text>
        }
      />
    </Block>
  );
}
