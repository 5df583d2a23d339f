import { storage } from '@/platform/storage';

import { guardStatus } from './status';

/** Guard patrols are not offered yet, so that no account is a guard's. */
export async function startGuard(_accountKey: string) {
  guardStatus.set('not_guard');
}

export function resetGuard() {
  guardStatus.set('idle');
}

/** Runs the engine on made-up patrols, or on the account's own again. */
export async function setDemoMode(isOn: boolean, accountKey: string) {
  await storage.set('pv_demo_mode', isOn ? '1' : '0');
  await startGuard(accountKey);
}
