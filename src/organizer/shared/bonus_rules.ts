/** The kinds of bonus rules. A kind that isn't known is called as the server calls it. */
import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

const OTHER = '#64748b';

const RULES = table<readonly [label: TextKey, color: string]>({
  commission_recurrent: ['Recurring', TONES.darkGreen],
  commission_assistant: ['Assistant', TONES.green],
  works: ['Works', '#0d9488'],
  acquisition: ['Acquisition', '#2563eb'],
  recovery: ['Recovery', '#d97706'],
  quality: ['Quality', '#7c3aed'],
  manual: ['Manual', OTHER],
});

export const bonusRuleLabel = (type: string) => RULES[type]?.[0] ?? type;

export const bonusRuleColor = (type: string) => RULES[type]?.[1] ?? OTHER;
