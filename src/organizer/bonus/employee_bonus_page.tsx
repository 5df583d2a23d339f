/*
 * Shows one employee's bonus for a chosen month: pay, shares by rule, the rules, the items and a
 * history of months. The month in state drives three of the four loads. The bonus comes first, pay
 * and items wait until it has data, and the history waits only for the first bonus that ever
 * arrives. Choosing a month in the bar or in the history sets the same state, which starts the
 * round again.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { List, LoadedView, OldNotice, Screen, Text, useTones } from '@/kit';

import {
  getBonusHistory,
  getBonusItems,
  getEmployeeBonus,
  getEmployeeRevenue,
  type BonusMonth,
  type EmployeeBonus,
  type EmployeeRevenue,
  type Month,
} from '../api/bonus';
import { MonthBar } from '../shared/month_bar';
import { addMonths, monthCaption, thisMonth } from '../shared/months';
import { ItemRow, itemLines } from './item_rows';
import { PayCard } from './pay_card';
import { Earned, Lines, RuleRow, Shares } from './rule_rows';

/** Before the phone's own month, whichever is shown. */
const MONTHS_OF_HISTORY = 8;

/** What one employee earned in a month, by which rules and with what. */
export function EmployeeBonusPage({ id, name }: { id: number; name: string }) {
  const t = useT();
  const [month, setMonth] = useState(thisMonth);
  // Employee, month and year together: a change of one of them makes it another question, with its
  // own answer.
  const about = [id, month.month, month.year];
  const bonus = useLoad(about, () => getEmployeeBonus(id, month));
  // What goes with it is asked for only once the server answers at all.
  const further = bonus.data ? about : null;
  // While further is null nothing is asked, so a server that does not answer for the bonus is not
  // troubled with two more requests.
  const pay = useLoad(further, () => getEmployeeRevenue(id, month));
  const items = useLoad(further, () => getBonusItems(id, month));
  // The same months whichever is chosen, so it stays while another one is read.
  const [hasAnswered, setAnswered] = useState(false);
  // Set while rendering, which React allows for a component's own state: it renders again at once.
  // The check of hasAnswered is what keeps this from going round forever. It is never set back, so
  // a month that is still loading does not take the history away.
  if (bonus.data && !hasAnswered) setAnswered(true);
  // The key is the id alone, without the month, so choosing another month does not ask again. The
  // range hangs on today: in September it runs from January to September.
  const history = useLoad(hasAnswered ? id : null, () => {
    const now = thisMonth();
    return getBonusHistory(id, addMonths(now, -MONTHS_OF_HISTORY), now);
  });
  const all = [bonus, pay, items, history];
  const reload = () => all.forEach((one) => one.reload());
  // The first failure in the order of the list, so that of the bonus goes before the others. Once
  // there is a bonus, LoadedView is no longer told of its failure, and the notice above the list
  // speaks for all four instead, though not while the bonus is being read.
  const failed = all.find((one) => one.failed)?.failed;

  return (
    <Screen
      title={name || t('Performance bonus')}
      onRefresh={reload}
      refreshing={bonus.loading}
      scroll={false}
      bar={<MonthBar month={month} onChange={setMonth} />}
    >
      <LoadedView of={{ ...bonus, failed: bonus.data ? undefined : bonus.failed }} withReason>
        {(data) => (
          <>
            {failed && !bonus.loading && <OldNotice failed={failed} onRetry={reload} />}
            <List
              data={itemLines(items.data ?? [])}
              keyOf={(_, position) => position}
              renderItem={(line) => <ItemRow line={line} />}
              header={<Summary bonus={data} pay={pay.data ?? undefined} />}
              footer={<History rows={history.data ?? []} shown={month} onChoose={setMonth} />}
              onRefresh={reload}
              refreshing={bonus.loading}
            />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

function Summary({ bonus: { rows, total }, pay }: { bonus: EmployeeBonus; pay?: EmployeeRevenue }) {
  const t = useT();
  // Rules that gave nothing are left out of the shares but keep their row below. With amounts of
  // 300, 0 and 100 and a total of 400 there are two shares, 75% and 25%, and three rule rows.
  const earned = rows.filter(({ bonus_amount }) => bonus_amount > 0);
  return (
    <View style={styles.cards}>
      {pay && (pay.base_salary > 0 || pay.bonus_total > 0) ? <PayCard pay={pay} /> : null}
      <Shares rows={earned.map(({ rule_type, bonus_amount }) => ({ rule_type, total: bonus_amount }))} total={total} />
      {rows.length ? (
        <Lines>
          {rows.map(({ rule_type, detail, bonus_amount }, position) => (
            <RuleRow key={position} rule={rule_type} detail={detail} amount={bonus_amount} />
          ))}
        </Lines>
      ) : (
        <Text tone="quiet" style={styles.none}>
          {t('No bonus for this period')}
        </Text>
      )}
    </View>
  );
}

interface HistoryProps {
  rows: readonly BonusMonth[];
  shown: Month;
  onChoose: (month: Month) => void;
}

function History({ rows, shown, onChoose }: HistoryProps) {
  const t = useT();
  const { colors } = useTones();
  // Also the case while the history is not read yet or has failed, as the page then hands over an
  // empty list.
  if (!rows.length) return null;
  return (
    <View style={styles.cards}>
      <Lines title={t('Month-by-month history')}>
        {rows.map(({ month, year, total }, position) => {
          // The year counts too: the bar may show March of an earlier year, which must not mark
          // this year's March.
          const isShown = month === shown.month && year === shown.year;
          return (
            <Pressable
              key={position}
              accessibilityRole="radio"
              aria-checked={isShown}
              onPress={() => onChoose({ month, year })}
              style={({ pressed }) => [styles.month, pressed && { backgroundColor: colors.surfaceSecondary }]}
            >
              <Text weight={isShown ? 'bold' : undefined} style={styles.caption}>
                {monthCaption({ month, year })}
              </Text>
              <Earned amount={total} />
            </Pressable>
          );
        })}
      </Lines>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { paddingHorizontal: 12, paddingTop: 12, gap: 12 },
  none: { textAlign: 'center', padding: 24 },
  month: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  caption: { flex: 1 },
});
