/** How far a salary has come. */
import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

const DRAFT = 'draft';

const STATUSES = table<{ label: TextKey; color: string }>({
  paid: { label: 'paid', color: TONES.darkGreen },
  validated: { label: 'validated', color: TONES.blue },
  [DRAFT]: { label: DRAFT, color: TONES.amber },
});

/** The label is a text for `t`. Without a status none was calculated. */
export const salaryStatus = (status: string): { label: string; color: string } =>
  STATUSES[status] ?? { label: status || DRAFT, color: TONES.gray };

/** Whoever calculates it again takes back what somebody has decided or paid. */
export const isSettled = (status: string) => status !== '' && status !== DRAFT;
