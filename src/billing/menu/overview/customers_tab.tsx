/*
 * Shows the same customer figures at two lengths: `CustomersTab` in full, with a ring of the kinds
 * of customers, and `CustomersSummary` in one line. Both are given the figures and read nothing
 * themselves. While these are undefined, the number formatters receive undefined and the parts
 * that need a real count are left out.
 */
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { Figure, fmtAmount, Legend, Pill, Pills, Text, useTones } from '@/kit';
import { Donut } from '@/kit/figures/ring';
import { Notice } from '@/kit/states/notice';

import { CURRENCY, MONEY } from '../../kit';
import { fmtCompact } from '../../shared/money';
import type { CustomerFigures } from './figures';

interface CustomersProps {
  /** Undefined while they are not known. */
  figures: CustomerFigures | undefined;
}

/** How many customers there are, of what kind, and what they owe. */
export function CustomersTab({ figures }: CustomersProps) {
  const t = useT();
  const { quiet } = useTones();
  // An administrator's empty list needs no advice, so the notice about missing customers is kept
  // for sub-users.
  const { isSubUser } = useBillingAccess();
  // The ring needs at least one client and the notice needs exactly 0. With unknown figures
  // neither appears, so a sub-user is not told that he has no customers while they are still being
  // read.
  return (
    <>
      <View style={styles.figures}>
        <Figure label="Clients" value={fmtAmount(figures?.clients)} />
        <Figure
          label="To collect"
          value={fmtCompact(figures?.balance)}
          color={MONEY.owed}
          note={CURRENCY}
          noteColor={quiet}
        />
        <Figure label="To validate" value={fmtAmount(figures?.toValidate)} color={MONEY.toValidate} />
        <Figure label="Vehicles" value={fmtAmount(figures?.vehicles)} color={MONEY.proposition} />
      </View>
      {figures && figures.clients > 0 ? <Kinds figures={figures} /> : null}
      {figures?.clients === 0 && isSubUser ? (
        <Notice>{t('No customer account is assigned to you. Contact your administrator.')}</Notice>
      ) : null}
    </>
  );
}

/**
 * Drawn only when there is at least one client, so the ring is not asked to divide up nothing.
 */
function Kinds({ figures }: { figures: CustomerFigures }) {
  const t = useT();
  const { primary } = useColors();
  const { clients, personal, corporate, disabled, debtors, withoutPackage } = figures;
  // One list serves ring and legend, which keeps their order and colours alike. 'Disabled' joins
  // only above 0; the other two stay even at 0.
  const parts = [
    { label: 'Personal', value: personal, color: primary },
    { label: 'Corporate', value: corporate, color: MONEY.proposition },
    ...(disabled > 0 ? [{ label: 'Disabled', value: disabled, color: TONES.gray } as const] : []),
  ] as const;
  // The number in the middle is `clients` as given, not the sum of the parts. The legend gets each
  // value as formatted text under `amount`. A pill is left out at 0, so 3 debtors and none without
  // a package leave a single pill.
  return (
    <View style={styles.kinds}>
      <Donut label="Clients" parts={parts} size={70} stroke={10}>
        <Text maxFontSizeMultiplier={1.1} variant="caption" weight="bold">
          {clients}
        </Text>
      </Donut>
      <View style={styles.beside}>
        <Legend beside items={parts.map(({ value, ...part }) => ({ ...part, amount: fmtAmount(value) }))} />
        <Pills>
          {debtors > 0 && <Pill title={`${fmtAmount(debtors)} ${t('debtors')}`} color={MONEY.owed} />}
          {withoutPackage > 0 && <Pill title={`${fmtAmount(withoutPackage)} ${t('no package')}`} color={MONEY.owed} />}
        </Pills>
      </View>
    </View>
  );
}

/** The same in one line. */
export function CustomersSummary({ figures }: CustomersProps) {
  const t = useT();
  // Unknown counts as 0 here, which merely hides the pill; the other two figures stay undefined,
  // so that they are not shown as a real 0.
  const toValidate = figures?.toValidate ?? 0;
  return (
    <View style={styles.summary}>
      <Text variant="caption">
        {`${fmtAmount(figures?.clients)} ${t('clients')} · ${fmtCompact(figures?.balance)} ${CURRENCY} ${t('to collect')}`}
      </Text>
      {toValidate > 0 && <Pill title={`${toValidate} ${t('to validate')}`} color={MONEY.toValidate} />}
    </View>
  );
}

/**
 * `minWidth: 0` lets the column beside the ring shrink below the width of its content, and
 * `flexWrap` moves the pill of the summary to a second line on narrow screens.
 */
const styles = StyleSheet.create({
  figures: { flexDirection: 'row' },
  kinds: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  beside: { flex: 1, minWidth: 0, alignItems: 'flex-start', gap: 8 },
  summary: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
});
