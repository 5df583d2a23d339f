/*
 * Shows the bonus of one employee or of the team, and opens an employee from the team as a further
 * screen on the stack.
 */
import type { ScreenProps } from '@/core/navigation/navigation';

import { EmployeeBonusPage } from './employee_bonus_page';
import { TeamBonusPage } from './team_bonus_page';

export function PerformanceBonusScreen({ route, navigation }: ScreenProps<'PerformanceBonus'>) {
  // A mode that is given wins. Without one, an employeeId of 9 means 'self', and none, or 0, means
  // 'team'.
  const { employeeId = 0, employeeName = '', mode = employeeId ? 'self' : 'team' } = route.params ?? {};
  if (mode === 'self') return <EmployeeBonusPage id={employeeId} name={employeeName} />;
  return <TeamBonusPage onOpen={(one) => navigation.push('PerformanceBonus', { mode: 'self', ...one })} />;
}
