/** How the demonstration misbehaves when it is told to. */
import type { DemoReply, DemoRequest } from './types';

/**
 * "refusing" and "losing" concern only what changes something: one says no to it, the other carries it out, but whoever
 * asked never learns so. Whoever owns the connection sees to "slow", "dropping" and "losing".
 */
export const FAULT_MODES = ['ok', 'slow', 'failing', 'dropping', 'nonsense', 'refusing', 'losing'] as const;

export type FaultMode = (typeof FAULT_MODES)[number];

export interface Faults {
  mode: FaultMode;
  /** Single calls that fare otherwise than the rest, by plug-in and task: "Payments/apply". */
  calls: Record<string, FaultMode>;
}

const REPLIES: Partial<Record<FaultMode, DemoReply>> = {
  failing: { status: 500, body: 'Internal server error', type: 'text/plain' },
  nonsense: { status: 200, body: '<html><body>Bad gateway</body></html>', type: 'text/html' },
  refusing: { status: 200, body: { success: false } },
};

/** How this request fares. */
export function faultFor({ mode, calls }: Faults, { method, params }: DemoRequest): FaultMode {
  const told = calls[`${params.plug}/${params.task}`] ?? mode;
  return method !== 'POST' && (told === 'refusing' || told === 'losing') ? 'ok' : told;
}

/** What is answered in place of the truth. */
export const faultyReply = (faults: Faults, request: DemoRequest) => REPLIES[faultFor(faults, request)];
