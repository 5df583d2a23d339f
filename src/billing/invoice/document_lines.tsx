import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type Translate } from '@/core/i18n';
import { CardText, fmtAmount, InfoRow, Panel, Pill, SectionTitle, Text, useTones } from '@/kit';

import type { InvoiceDocument } from '../api/invoices';
import { MONEY } from '../kit';
import { INVOICE_LINE_MODE_LABELS, INVOICE_LINE_USAGE_LABELS } from '../shared/labels';
import type { ReadLine } from '../shared/lines';
import { fmtMoney } from '../shared/money';

export function DocumentLines({ lines }: { lines: readonly ReadLine[] }) {
  const t = useT();
  return (
    <View>
      <SectionTitle title={t('Line items')} />
      <Panel>
        {lines.map((line, position) => (
          <Line key={position} line={line} isFirst={position === 0} />
        ))}
      </Panel>
    </View>
  );
}

function Line({ line, isFirst }: { line: ReadLine; isFirst: boolean }) {
  const t = useT();
  const { colors, tint } = useTones();
  const { name, mode, code, vehiculeList, total } = line;
  const way = INVOICE_LINE_MODE_LABELS[mode.toUpperCase()];
  const further = [code, vehiculeList].filter(Boolean).join(' · ');
  return (
    <View style={[styles.line, !isFirst && styles.next, { borderTopColor: colors.divider }]}>
      <View style={styles.texts}>
        <View style={styles.name}>
          <Text numberOfLines={2} variant="small" weight="bold" style={styles.title}>
            {name}
          </Text>
          {way && <Pill small title={t(way)} color={tint} />}
        </View>
        <CardText lines={2}>{quantityText(line, t)}</CardText>
        {further ? <Further>{further}</Further> : null}
      </View>
      <Text variant="small" weight="bold" style={styles.amount}>
        {fmtMoney(total)}
      </Text>
    </View>
  );
}

/** A line may name a whole fleet: pressed, it shows all of it. */
function Further({ children }: { children: string }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Text
      role="button"
      aria-expanded={isOpen}
      numberOfLines={isOpen ? undefined : 2}
      variant="caption"
      tone="quiet"
      onPress={() => setOpen(!isOpen)}
    >
      {children}
    </Text>
  );
}

/** What its total comes from: "3 months × 2 vehicles × 5,000". */
export function quantityText({ qty, usage, mode, vehicles, price }: ReadLine, t: Translate) {
  const unit = INVOICE_LINE_USAGE_LABELS[usage.toUpperCase()];
  const counted = /^[MV]$/.test(mode) && vehicles > 0;
  return [
    unit ? `${qty} ${t(qty > 1 ? `${unit}s` : unit)}` : qty,
    counted && `${vehicles} ${t(vehicles > 1 ? 'vehicles' : 'vehicle')}`,
    fmtMoney(price),
  ]
    .filter((part) => part !== false)
    .join(' × ');
}

export function DocumentTotals({ header, totals }: Pick<InvoiceDocument, 'header' | 'totals'>) {
  const t = useT();
  const { vat, discount, discount_deposit, unit } = header;
  const { ht, discount_amount, ht_after_discount, vat_amount, ttc } = totals;
  return (
    <View>
      <SectionTitle title={t('Totals')} />
      <Panel>
        <View style={styles.totals}>
          <InfoRow label="Subtotal HT" value={fmtMoney(ht, unit)} />
          {discount_amount > 0 && (
            <>
              <InfoRow
                name={discount_deposit === 1 ? t('Discount') : `${t('Discount')} (${percent(discount)})`}
                value={`−${fmtMoney(discount_amount)}`}
                color={MONEY.owed}
              />
              <InfoRow label="HT after discount" value={fmtMoney(ht_after_discount)} />
            </>
          )}
          {vat_amount > 0 && <InfoRow name={`${t('VAT')} (${percent(vat)})`} value={fmtMoney(vat_amount)} />}
          <InfoRow
            label={vat > 0 ? 'TTC' : 'Total HT'}
            value={
              <Text variant="title" weight="heavy">
                {fmtMoney(ttc, unit)}
              </Text>
            }
          />
        </View>
      </Panel>
    </View>
  );
}

/** A rate such as 19.25 % must not look like another one. */
const percent = (ratio: number) => `${fmtAmount(ratio * 100, { decimals: [1, 2], language: 'en-US' })}%`;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 12, paddingHorizontal: 12, paddingVertical: 10 },
  next: { borderTopWidth: StyleSheet.hairlineWidth },
  texts: { flex: 1, minWidth: 0, gap: 3 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1 },
  amount: { fontVariant: ['tabular-nums'] },
  totals: { marginHorizontal: 12, marginTop: -1 },
});
