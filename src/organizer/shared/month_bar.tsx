import { StepBar } from '@/kit';

import type { Month } from '../api/bonus';
import { addMonths } from './months';

interface MonthBarProps {
  month: Month;
  onChange: (month: Month) => void;
  /** The month as this screen writes it. */
  title: string;
  subtitle?: string;
}

/** Leads from month to month, without a bound. */
export const MonthBar = ({ month, onChange, ...texts }: MonthBarProps) => (
  <StepBar {...texts} back="Previous month" forward="Next month" onStep={(step) => onChange(addMonths(month, step))} />
);
