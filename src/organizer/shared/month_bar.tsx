import { StepBar } from '@/kit';

import type { Month } from '../api/bonus';
import { addMonths, monthCaption } from './months';

interface MonthBarProps {
  month: Month;
  onChange: (month: Month) => void;
  subtitle?: string;
}

/** Leads from month to month, without a bound. */
export const MonthBar = ({ month, onChange, subtitle }: MonthBarProps) => (
  <StepBar
    title={monthCaption(month)}
    subtitle={subtitle}
    back="Previous month"
    forward="Next month"
    onStep={(step) => onChange(addMonths(month, step))}
  />
);
