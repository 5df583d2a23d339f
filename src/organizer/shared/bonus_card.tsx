/*
 * Shows this month's bonus on a card that opens the bonus screen. The signed-in user decides the
 * rest: whether the card appears, which of two requests readBonus makes, and whether rule pills or
 * a count of employees stand under the amount. Both requests are brought into one shape, so that
 * the card draws either from the same data, and it is read again when the screen regains focus.
 */
import { useNavigation } from '@react-navigation/native';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT, type Translate } from '@/core/i18n';
import { whyUnread } from '@/core/server/failure_texts';
import { useAuth } from '@/core/session/session_context';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { TONES } from '@/core/theme/tones';
import { Chevron, fmtAmount, Panel, Pill, Text, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { getBonusSummary, getEmployeeBonus } from '../api/bonus';
import { bonusRuleColor, bonusRuleLabel } from './bonus_rules';
import { LargeAmount } from './large_amount';
import { monthCaption, thisMonth } from './months';

/** This month's bonus: a sub-user's own, or that of the whole team for who leads it. Nothing for an ordinary account. */
export function PerformanceBonusCard() {
  const t = useT();
  const { colors, ink } = useTones();
  const { user } = useAuth();
  const { isReadOnly, isMainUser } = useBillingAccess();
  const { navigate } = useNavigation();
  // Only a sub-user has an id above 0. With nobody signed in it becomes -1, which counts as not a
  // sub-user.
  const employeeId = user?.subid ?? -1;
  const isOwn = employeeId > 0;
  // A read-only account sees no card at all; otherwise a sub-user or the main user does.
  const isShown = !isReadOnly && (isOwn || isMainUser);
  // React needs the same hooks on every render, so this one runs for a hidden card too, with a
  // null key, and the early return waits until after the hooks. The employee's id in the key keeps
  // one user's bonus apart from another's.
  const bonus = useLoad(isShown ? ['bonus card', employeeId] : null, () => readBonus(isOwn ? employeeId : undefined));
  useReloadOnFocus(bonus);
  if (!isShown) return null;

  // Data is looked at before failure, so as long as there is an amount it stays on show; the
  // error, and after it the spinner, appear only without one.
  const { data, failed } = bonus;
  const open = () =>
    isOwn
      ? navigate('PerformanceBonus', { mode: 'self', employeeId, employeeName: user?.username ?? '' })
      : navigate('PerformanceBonus', { mode: 'team' });
  return (
    <Panel>
      <Pressable
        accessibilityRole="button"
        onPress={open}
        style={({ pressed }) => [styles.card, pressed && { backgroundColor: colors.surfaceSecondary }]}
      >
        <View style={styles.head}>
          <Sign glyph="businessfinanceloanpaymentsalary" color={TONES.darkGreen} />
          <View style={styles.titles}>
            <Text weight="bold">{t(isOwn ? 'My performance bonus' : 'Team performance bonus')}</Text>
            <Text variant="caption" tone="quiet">
              {monthCaption(data?.month ?? thisMonth())}
            </Text>
          </View>
          <Chevron />
        </View>
        {data ? (
          <>
            <LargeAmount amount={data.total} color={ink(TONES.darkGreen)} />
            {isOwn ? <Rules lines={data.lines} /> : <Text variant="caption">{countOf(data.employees, t)}</Text>}
          </>
        ) : failed ? (
          <Text variant="caption" tone="error">
            {t(whyUnread(failed))}
          </Text>
        ) : (
          <ActivityIndicator accessibilityLabel={t('Loading')} color={TONES.darkGreen} style={styles.waiting} />
        )}
      </Pressable>
    </Panel>
  );
}

type Lines = { rule_type: string; bonus_amount: number }[];

/** Of the month in which it is read. */
async function readBonus(employeeId: number | undefined) {
  // Taken once before the request and returned with the figures, so the caption still names the
  // month that was read if a new one begins meanwhile.
  const month = thisMonth();
  if (employeeId === undefined) {
    const { rows, grandTotal } = await getBonusSummary(month);
    // The summary has one row for each employee, and their number is all that the card shows of
    // them. The lines are empty because only a sub-user's own card draws them.
    return { month, total: grandTotal, employees: rows.length, lines: [] as Lines };
  }
  const { rows, total } = await getEmployeeBonus(employeeId, month);
  // Lines without a positive amount get no pill, while the total is taken as it came: amounts of
  // 50 and 0 give one pill. The 1 only fills the shared shape, since a sub-user's card shows no
  // count.
  return { month, total, employees: 1, lines: rows.filter(({ bonus_amount }) => bonus_amount > 0) };
}

/**
 * The plural starts at 2, so none reads "0 employee with a bonus".
 */
const countOf = (employees: number, t: Translate) =>
  `${employees} ${t(employees > 1 ? 'employees with a bonus' : 'employee with a bonus')}`;

/**
 * Draws a pill for each rule that paid something, or a line of text if none did. The position is
 * the key because the same rule_type could occur twice.
 */
function Rules({ lines }: { lines: Lines }) {
  const t = useT();
  if (!lines.length)
    return (
      <Text variant="caption" tone="quiet">
        {t('No bonus this month yet')}
      </Text>
    );
  return (
    <View style={styles.rules}>
      {lines.map(({ rule_type, bonus_amount }, position) => (
        <Pill
          key={position}
          title={`${t(bonusRuleLabel(rule_type))} ${fmtAmount(bonus_amount)}`}
          color={bonusRuleColor(rule_type)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 14, gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titles: { flex: 1, minWidth: 0 },
  rules: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  waiting: { alignSelf: 'flex-start', marginVertical: 8 },
});
