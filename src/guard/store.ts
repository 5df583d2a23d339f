import { guardStatus } from './status';

/** Guard patrols are not offered yet, so that no account is a guard's. */
export async function startGuard(_accountKey: string) {
  guardStatus.set('not_guard');
}

export function resetGuard() {
  guardStatus.set('idle');
}
