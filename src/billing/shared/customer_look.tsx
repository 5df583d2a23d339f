/** How a customer looks wherever one is listed or shown. */
import { useT, type TextKey } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { readDate } from '@/core/time/days';
import { Fact, Pill, Pills } from '@/kit';

import type { BillingCustomer } from '../api/customers';
import { MONEY } from '../kit';

export const customerSign = ({ acctype, ispartner }: BillingCustomer): { glyph: Glyph; color: string } => ({
  glyph: acctype === 1 && !ispartner ? 'users1' : 'user',
  color: ispartner ? MONEY.owed : acctype === 1 ? MONEY.incomeTax : MONEY.proposition,
});

interface Mark {
  /** Whether he has it, or how many. */
  of: (customer: BillingCustomer) => boolean | number;
  label: TextKey;
  glyph: Glyph;
  color: string;
}

const TO_VALIDATE: Mark = {
  of: ({ tovalid }) => tovalid,
  label: 'to validate',
  glyph: 'checkmark-circle',
  color: MONEY.toValidate,
};

const MARKS: readonly Mark[] = [
  TO_VALIDATE,
  { of: ({ isnew }) => isnew, label: 'New invoices', glyph: 'star1', color: TONES.yellow },
  { of: ({ pending }) => pending > 0, label: 'Pending payments', glyph: 'hourglass', color: MONEY.proposition },
  {
    of: ({ packageid }) => !packageid,
    label: 'No package',
    glyph: 'boxfragilelogisticsthissideupup',
    color: MONEY.owed,
  },
  { of: ({ auto_billing }) => !auto_billing, label: 'Auto-billing off', glyph: 'retweet', color: MONEY.owed },
  { of: ({ locked }) => locked, label: 'Locked', glyph: 'lock', color: TONES.darkRed },
  { of: hasExpired, label: 'Expired', glyph: 'calendardeadline', color: '#b45309' },
];

function hasExpired({ is_expire, expire }: BillingCustomer) {
  const end = readDate(expire);
  return is_expire && end !== undefined && end.getTime() < Date.now();
}

/** What to know about a customer before billing him. A list has room for the glyphs alone, and their numbers. */
export function CustomerMarks({ customer, brief = false }: { customer: BillingCustomer; brief?: boolean }) {
  const t = useT();
  const marks = MARKS.filter(({ of }) => of(customer));
  if (!marks.length) return null;
  return (
    <Pills>
      {marks.map((mark) => {
        const { of, label, glyph, color } = mark;
        const count = of(customer);
        if (brief) {
          const text = typeof count === 'number' ? count : undefined;
          return <Fact key={label} glyph={glyph} text={text} label={label} color={color} bold />;
        }
        const text = mark === TO_VALIDATE ? `${count} ${t(label)}` : t(label);
        return <Pill key={label} glyph={glyph} title={text} color={color} />;
      })}
    </Pills>
  );
}
