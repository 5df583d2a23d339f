/*
 * Shows what the whole team earned in a month: the total, the shares by kind and a searchable list
 * of employees. The chosen month is the key of the only load, and its summary feeds all of these.
 * A tap on an employee goes out through onOpen, and the main user can also have the month computed
 * again, after which the summary is read anew.
 */
import { useDeferredValue, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { fill, useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { finder } from '@/core/text/finder';
import { TONES } from '@/core/theme/tones';
import { Button, Empty, fmtAmount, ListRow, LoadedList, Screen, SearchField, useTones } from '@/kit';

import { getBonusSummary, recomputeBonuses, type Month, type TeamMember } from '../api/bonus';
import { employeeName, tellApart } from '../shared/employee_name';
import { LargeAmount } from '../shared/large_amount';
import { MonthBar } from '../shared/month_bar';
import { monthInWords, thisMonth } from '../shared/months';
import { Earned, Lines, Shares } from './rule_rows';

interface TeamBonusPageProps {
  /**
   * Gets the name along with the id, so the next page has its title before anything is loaded.
   */
  onOpen: (employee: { employeeId: number; employeeName: string }) => void;
}

/** Everybody's bonus of a month. */
export function TeamBonusPage({ onOpen }: TeamBonusPageProps) {
  const t = useT();
  const { isMainUser } = useBillingAccess();
  const [month, setMonth] = useState(thisMonth);
  const [search, setSearch] = useState('');
  // The text at the front of the key keeps this load apart from others that are kept by month and
  // year.
  const summary = useLoad(['team bonus', month.month, month.year], () => getBonusSummary(month));
  const { data } = summary;
  // The letter shows at once; hundreds of rows follow without holding up the next one.
  const isFound = finder(useDeferredValue(search));
  // tellApart gets all the rows before any is filtered out, so what it makes of them does not
  // change with the search. Until there is data, found is undefined and not an empty list, which
  // would mean that nobody matches.
  const found = data && tellApart(data.rows).filter(({ fullname, category_name }) => isFound(fullname, category_name));

  return (
    <Screen
      title={t('Team performance bonus')}
      onRefresh={summary.reload}
      refreshing={summary.loading}
      scroll={false}
      bar={<MonthBar month={month} onChange={setMonth} />}
    >
      <LoadedList
        of={{ ...summary, data: data?.rows }}
        rows={found}
        keyOf={({ employee_id }) => employee_id}
        renderItem={(one) => <Member one={one} onOpen={onOpen} />}
        header={
          <>
            <View style={styles.cards}>
              <Total amount={data?.grandTotal}>
                {isMainUser && <Recompute month={month} onEnded={summary.reload} />}
              </Total>
              {data && <Shares rows={data.byType} total={data.grandTotal} />}
            </View>
            {data && <SearchField value={search} onChange={setSearch} placeholder={t('Search employee')} />}
          </>
        }
        empty={
          // There are bonuses, but none of anybody who is called so.
          <Empty searched={Boolean(data?.rows.length)} title={t('No bonus for this period')} />
        }
        withReason
      />
    </Screen>
  );
}

/** Apart from the page, so that a letter of the search, which stands in the same list, draws no row again. */
function Member({ one, onOpen }: { one: TeamMember } & TeamBonusPageProps) {
  const t = useT();
  // The same name is drawn and handed on, so the row and the title of the page it opens agree.
  // Somebody without a name appears by number, such as "Employee #9".
  const name = employeeName(one, t);
  return (
    <ListRow
      title={name}
      subtitle={t(one.category_name)}
      right={<Earned amount={one.total_bonus} />}
      onPress={() => onOpen({ employeeId: one.employee_id, employeeName: name })}
    />
  );
}

/**
 * The amount is undefined until the month has been read. The card stands there all the same, with
 * the button in it, so a recompute does not have to wait for the figures.
 */
function Total({ amount, children }: { amount: number | undefined; children: ReactNode }) {
  const t = useT();
  const { ink } = useTones();
  return (
    <Lines title={t('Team total')}>
      <View style={styles.total}>
        <LargeAmount amount={amount} color={ink(TONES.darkGreen)} />
        {children}
      </View>
    </Lines>
  );
}

/** Has the server apply the rules to everybody again. */
function Recompute({ month, onEnded }: { month: Month; onEnded: () => void }) {
  const t = useT();
  const { write, busy } = useWrite();
  // Nothing is sent until the question is accepted. The summary is read again through onEnded
  // after a refusal as well as after a success, so the figures on the page are those the server
  // has now.
  const recompute = () =>
    write(() => recomputeBonuses(month), {
      ask: {
        title: t('Recompute bonuses'),
        text: fill(t('Recompute performance bonuses for {0} ?'), monthInWords(month)),
        accept: t('Recompute'),
      },
      refused: 'Recompute failed',
      // Makes the closing notice from the server's own count and sum; a refusal shows the server's
      // message instead.
      tell: ({ employees, total }) => ({
        title: t('Done'),
        text: `${employees} ${t('employees')} · ${fmtAmount(total)} FCFA`,
      }),
      ended: onEnded,
    });
  // The button shows as loading while the write runs.
  return <Button title={t('Recompute')} size="sm" variant="secondary" loading={busy} onPress={recompute} />;
}

const styles = StyleSheet.create({
  cards: { padding: 12, gap: 12 },
  total: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
});
