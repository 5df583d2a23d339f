import { announce } from '@/kit/pages/placeholder_screen';

export const TimesheetScreen = announce('Timesheet');
