/*
 * Turns the people and the top expenses of a bank report into plain entries, which one shared
 * component then draws as a titled block. The two exported components do no more than word and
 * format; layout, colours and the empty case are settled in one place. Entries appear in the order
 * of the report.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtAmount, fmtDay, Text, useTones } from '@/kit';

import type { BankSynthesisReport } from '../api/banks';
import { MONEY } from '../kit';

/** Who was given money, and what he gave back. */
export function ByPerson({ people }: { people: BankSynthesisReport['by_person'] }) {
  const t = useT();
  // A debit of 300 and a credit of 50 become "−300" and "+50". Where nothing came back, `returned`
  // is false and its line is not drawn.
  const entries = people.map(({ person, count, credit, debit }) => ({
    title: person,
    about: `${fmtAmount(count)} ${t('ops')}`,
    spent: `−${fmtAmount(debit)}`,
    returned: credit > 0 && `+${fmtAmount(credit)}`,
  }));
  return <Entries title={t('By person')} entries={entries} />;
}

export function TopExpenses({ expenses }: { expenses: BankSynthesisReport['top_expenses'] }) {
  const t = useT();
  // An expense has no `returned`. The day and the person are joined after empty ones are dropped,
  // so a lone person stands without a separator.
  const entries = expenses.map(({ description, trans_date, person, debit }) => ({
    title: description || '—',
    about: [fmtDay(trans_date), person].filter(Boolean).join(' · '),
    spent: fmtAmount(debit),
  }));
  return <Entries title={t('Top expenses')} entries={entries} />;
}

/**
 * Texts ready to be shown: amounts are already formatted and carry their signs.
 */
interface Entry {
  title: string;
  about: string;
  spent: string;
  returned?: string | false;
}

function Entries({ title, entries }: { title: string; entries: readonly Entry[] }) {
  const { colors, ink } = useTones();
  // An empty list hides the title as well, so the callers need no check of their own.
  if (!entries.length) return null;
  return (
    <Block title={title}>
      {entries.map(({ spent, returned, ...entry }, position) => (
        <View key={position} style={[styles.entry, position > 0 && [styles.next, { borderTopColor: colors.divider }]]}>
          <View style={styles.texts}>
            <Text numberOfLines={2} variant="small" weight="semibold">
              {entry.title}
            </Text>
            <Text numberOfLines={1} variant="caption" tone="quiet">
              {entry.about}
            </Text>
          </View>
          <View>
            <Text variant="small" weight="bold" color={ink(MONEY.owed)} style={styles.amount}>
              {spent}
            </Text>
            {returned ? (
              <Text variant="caption" weight="semibold" color={ink(MONEY.paid)} style={styles.amount}>
                {returned}
              </Text>
            ) : null}
          </View>
        </View>
      ))}
    </Block>
  );
}

/**
 * `next` applies from the second entry on, which puts a line between entries and none above the
 * first.
 */
const styles = StyleSheet.create({
  entry: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  next: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  amount: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
