import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { whyUnread } from '@/core/server/failure_texts';
import { Empty, fmtDay, InfoRow, LoadedView, Panel, Pill, Screen, StatBand } from '@/kit';

import { getInvoiceDetail, type InvoiceDocument, type InvoiceHeader } from '../api/invoices';
import { MONEY } from '../kit';
import { PaymentForm } from '../payment/payment_form';
import { INVOICE, INVOICE_TYPE_LABELS, PAYMENT_METHOD_LABELS } from '../shared/labels';
import { fmtMoney } from '../shared/money';
import { useBillingLoad } from '../shared/use_billing';
import { DocumentActions } from './document_actions';
import { DocumentLines, DocumentTotals } from './document_lines';
import { stateOf } from './document_state';

/** One invoice, proposition or other document: what it bills, what was paid, and what can be done with it. */
export function InvoiceDetailScreen({ navigation, route }: ScreenProps<'InvoiceDetail'>) {
  const t = useT();
  const { id } = route.params;
  const loaded = useBillingLoad<InvoiceDocument | null>(
    ['invoice', 'payment'],
    id,
    (shown) => getInvoiceDetail(id, shown?.header.userid),
    { onFocus: true },
  );
  const [paying, setPaying] = useState<{ invoice: InvoiceHeader; balance: number }>();
  const { data } = loaded;
  const state = data ? stateOf(data, route.params) : undefined;

  // The document is read again by itself, which may take long: until then it must not offer what has been done.
  const decide = (valid: 0 | 1) => {
    // Where the server does not say it either.
    navigation.setParams({ valid });
    loaded.change((document) => document && { ...document, header: { ...document.header, valid } });
  };
  const readBalance = async () => {
    const document = await getInvoiceDetail(id, data?.header.userid);
    if (document) loaded.change(() => document);
    return document ? stateOf(document, route.params).balance : undefined;
  };
  const markPaid = () => loaded.change((document) => document && { ...document, paidSince: true });

  return (
    <Screen
      title={data?.header.number || t('Invoices')}
      align="start"
      actions={
        state?.label ? (
          <View style={styles.status}>
            <Pill filled title={t(state.label)} color={state.color} />
          </View>
        ) : undefined
      }
      bar={
        state && (
          <StatBand
            items={[
              { label: data?.header.type === INVOICE ? 'Total due' : 'Total', value: fmtMoney(data?.header.due) },
              { label: 'Paid', value: fmtMoney(state.payments), color: MONEY.paid },
              { label: 'Balance', value: fmtMoney(state.balance), color: state.color },
            ]}
          />
        )
      }
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
    >
      <LoadedView
        of={loaded}
        failure={t(whyUnread(loaded.failed))}
        empty={<Empty glyph="document1" title={t('Invoice not found.')} />}
      >
        {(document) => (
          <>
            <About header={document.header} />
            {document.lines.length > 0 && (
              <>
                <DocumentLines lines={document.lines} />
                <DocumentTotals {...document} />
              </>
            )}
            {state && (
              <DocumentActions
                header={document.header}
                state={state}
                onDecided={decide}
                onPay={() => setPaying({ invoice: document.header, balance: state.balance ?? 0 })}
              />
            )}
          </>
        )}
      </LoadedView>
      {paying && (
        <PaymentForm {...paying} readBalance={readBalance} onPaid={markPaid} onClose={() => setPaying(undefined)} />
      )}
    </Screen>
  );
}

function About({ header }: { header: InvoiceHeader }) {
  const t = useT();
  const { type, customer_name, descript, pay_date, mode } = header;
  return (
    <Panel>
      <View style={styles.rows}>
        <InfoRow label="Type" value={t(INVOICE_TYPE_LABELS[type])} />
        {customer_name ? <InfoRow label="Customer" value={customer_name} /> : null}
        {descript ? <InfoRow label="Description" value={descript} whole /> : null}
        {pay_date ? <InfoRow label="Pay date" value={fmtDay(pay_date)} /> : null}
        {mode > 0 && <InfoRow label="Method" value={t(PAYMENT_METHOD_LABELS[mode])} />}
      </View>
    </Panel>
  );
}

const styles = StyleSheet.create({
  status: { marginRight: 8 },
  rows: { marginHorizontal: 12, marginTop: -1 },
});
