/** How a customer looks wherever one is listed or shown. */
import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Fact, Pill } from '@/kit';
import { Pills } from '@/kit/records/cards';

import { getCustomerFlags, type BillingCustomer } from '../api/customers';
import { MONEY } from '../kit';

export const customerSign = ({ acctype, ispartner }: BillingCustomer): { glyph: Glyph; color: string } => ({
  glyph: acctype === 1 && !ispartner ? 'users1' : 'user',
  color: ispartner ? MONEY.owed : acctype === 1 ? MONEY.incomeTax : MONEY.proposition,
});

interface Mark {
  flag: keyof ReturnType<typeof getCustomerFlags>;
  label: string;
  glyph: Glyph;
  color: string;
  count?: (customer: BillingCustomer) => number;
}

const MARKS: readonly Mark[] = [
  {
    flag: 'hasToValid',
    label: 'to validate',
    glyph: 'checkmark-circle',
    color: MONEY.toValidate,
    count: ({ tovalid }) => tovalid,
  },
  { flag: 'hasNewInvoices', label: 'New invoices', glyph: 'star1', color: TONES.yellow, count: ({ isnew }) => isnew },
  { flag: 'hasPendingPayments', label: 'Pending payments', glyph: 'hourglass', color: MONEY.proposition },
  { flag: 'noPackage', label: 'No package', glyph: 'boxfragilelogisticsthissideupup', color: MONEY.owed },
  { flag: 'noAutoBilling', label: 'Auto-billing off', glyph: 'retweet', color: MONEY.owed },
  { flag: 'isLocked', label: 'Locked', glyph: 'lock', color: TONES.darkRed },
  { flag: 'isExpired', label: 'Expired', glyph: 'calendardeadline', color: '#b45309' },
];

/** What to know about a customer before billing him. A list has room for the glyphs alone. */
export function CustomerMarks({ customer, brief = false }: { customer: BillingCustomer; brief?: boolean }) {
  const t = useT();
  const flags = getCustomerFlags(customer);
  const marks = MARKS.filter(({ flag }) => flags[flag]);
  if (!marks.length) return null;
  return (
    <Pills>
      {marks.map(({ flag, label, glyph, color, count }) => {
        if (brief) return <Fact key={flag} glyph={glyph} text={count?.(customer)} label={label} color={color} bold />;
        const text = flag === 'hasToValid' ? `${customer.tovalid} ${t(label)}` : t(label);
        return <Pill key={flag} glyph={glyph} label={text} color={color} />;
      })}
    </Pills>
  );
}
