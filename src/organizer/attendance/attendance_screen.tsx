import { announce } from '@/kit/pages/placeholder_screen';

export const AttendanceScreen = announce('Attendance');
