/*
 * Lists the payslips of a chosen month and opens one for reading. The month is part of the key the
 * pages are loaded under, so choosing another in the bar asks for another list. A press on a card
 * fetches that payslip by id through write, and the result lands in open, which mounts the viewer
 * over the list until it is closed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { usePages } from '@/core/state/pages';
import { useWrite } from '@/core/state/write';
import { TONES } from '@/core/theme/tones';
import { CardText, countOf, Empty, LoadedList, RecordCard, Screen } from '@/kit';

import { getPayslip, listPayslips, PAYSLIP_PAGES, type Payslip } from '../api/payroll';
import { employeeName, tellApart } from '../shared/employee_name';
import { MonthBar } from '../shared/month_bar';
import { monthName, thisMonth } from '../shared/months';
import { NetPay } from '../shared/net_pay';
import { PayslipViewer } from './payslip_viewer';

/** A month's payslips, each to read and to hand on. */
export function PayslipsScreen() {
  const t = useT();
  // The function itself is passed, so React calls it for the initial state and not again on later
  // renders.
  const [month, setMonth] = useState(thisMonth);
  const [open, setOpen] = useState<Payslip>();
  const payslips = usePages(
    ['payslips', month.month, month.year],
    (asked) => listPayslips(month, asked),
    PAYSLIP_PAGES,
  );
  const { write, running } = useWrite();

  // Of the pressed row only the id is used; the page to read comes from getPayslip. The id as text
  // is also the key of the write, which the list looks up in running to dim just the card that is
  // being opened.
  const read = ({ id }: Payslip) =>
    write(
      async () => {
        const payslip = await getPayslip(id);
        // A missing payslip and one with an empty page end alike: the throw comes before the
        // return, so setOpen never receives a payslip that has nothing to show.
        if (!payslip?.html) throw new Refused('Payslip not found.');
        return payslip;
      },
      { key: String(id), title: t('Payslips'), unreachable: 'Cannot contact server.', done: setOpen },
    );

  return (
    <Screen
      title={t('Payslips')}
      count={payslips.data && countOf(payslips)}
      onRefresh={payslips.reload}
      refreshing={payslips.loading}
      scroll={false}
      bar={<MonthBar month={month} onChange={setMonth} title={monthName(month, t)} />}
    >
      <LoadedList
        of={payslips}
        rows={payslips.data && tellApart(payslips.data)}
        cards
        heavy
        keyOf={({ id }) => id}
        renderItem={(one) => <PayslipCard one={one} isOpening={running.includes(String(one.id))} onOpen={read} />}
        empty={<Empty title={t('No payslip for this period.')} />}
        withReason
      />
      {open && <PayslipViewer payslip={open} onClose={() => setOpen(undefined)} />}
    </Screen>
  );
}

interface PayslipCardProps {
  one: Payslip;
  isOpening: boolean;
  onOpen: (payslip: Payslip) => void;
}

function PayslipCard({ one, isOpening, onOpen }: PayslipCardProps) {
  const t = useT();
  const { period_month, period_year, bulletin_number, salaire_net, status } = one;
  // Any status but "validated" is amber, an absent one too, which the mark then names "draft".
  const color = status === 'validated' ? TONES.darkGreen : TONES.amber;
  const period = monthName({ month: period_month, year: period_year }, t);
  return (
    <View style={isOpening && styles.opening}>
      <RecordCard
        title={employeeName(one, t)}
        sign={{ glyph: 'document1', color }}
        marks={<NetPay amount={salaire_net} status={status || 'draft'} color={color} />}
        onPress={() => onOpen(one)}
      >
        <CardText lines={2}>{[period, bulletin_number].filter(Boolean).join(' · ')}</CardText>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({ opening: { opacity: 0.55 } });
