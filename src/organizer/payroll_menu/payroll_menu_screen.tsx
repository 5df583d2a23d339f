import { TONES } from '@/core/theme/tones';
import { menuScreen } from '@/kit/menu/menu_screen';

/** Alike for everybody: what each account may see the server decides behind it. */
export const PayrollMenuScreen = menuScreen('Time & Payroll', [
  {
    items: [
      { label: 'Attendance', desc: 'Worker punches', glyph: 'clock', color: '#3498db', screen: 'Attendance' },
      {
        label: 'Timesheet',
        desc: 'Weekly hours per worker',
        glyph: 'calendar',
        color: TONES.darkGreen,
        screen: 'Timesheet',
      },
      {
        label: 'Payroll',
        desc: 'Monthly salary calculation',
        glyph: 'businessfinanceloanpaymentsalary',
        color: '#f5b80c',
        screen: 'Payroll',
      },
      {
        label: 'Payslips',
        desc: 'Generated payslips (PDF)',
        glyph: 'document1',
        color: '#7c2d12',
        screen: 'Payslips',
      },
    ],
  },
]);
