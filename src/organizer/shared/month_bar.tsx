import { StepBar } from '@/kit';

import type { Month } from '../api/bonus';
import { addMonths, monthInWords } from './months';

interface MonthBarProps {
  month: Month;
  onChange: (month: Month) => void;
  /** Default: the month as the phone writes it. */
  title?: string;
  subtitle?: string;
}

/** Leads from month to month, without a bound. */
export const MonthBar = ({ month, onChange, title = monthInWords(month), subtitle }: MonthBarProps) => (
  <StepBar
    title={title}
    subtitle={subtitle}
    back="Previous month"
    forward="Next month"
    onStep={(step) => onChange(addMonths(month, step))}
  />
);
