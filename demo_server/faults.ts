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
  /** Single calls that fare otherwise than the rest, as `callOf` names them: "Payments/apply", "SendSMS". */
  calls: Record<string, FaultMode>;
}

const REPLIES: Partial<Record<FaultMode, DemoReply>> = {
  failing: { status: 500, body: 'Internal server error', type: 'text/plain' },
  nonsense: { status: 200, body: '<html><body>Bad gateway</body></html>', type: 'text/html' },
  refusing: { status: 200, body: { success: false } },
};

/** How this request fares. */
export function faultFor({ mode, calls }: Faults, request: DemoRequest): FaultMode {
  const told = calls[callOf(request)] ?? mode;
  return (told === 'refusing' || told === 'losing') && !isChange(request) ? 'ok' : told;
}

/** What is answered in place of the truth. */
export const faultyReply = (faults: Faults, request: DemoRequest) => REPLIES[faultFor(faults, request)];

/** Who is asked, and for what where it does several things. */
function callOf({ params: { rep, sys, plug, app, frm, tab, task, select } }: DemoRequest) {
  return [rep || sys || plug || app || frm || tab, task || select].filter(Boolean).join('/');
}

/** How a task that changes something begins, or a part of it: "rename", "rule_save", "deleteflow". */
const VERBS = [
  'ack|add(?!r)|apply|cancel|change|clear|close|commit|create|del|done|duplicate|extend|fix|flash|generate|import',
  'ingest|install|move|new|pause|recalc|recompute|register|reject|remove|rename|reopen|restore|resume|reverse',
  'rollback|save|seed|send|set|store|sync|toggle|unregister|update|upload|use|validate',
  // Orders to a vehicle and to what is fitted to it.
  'arm|capture|disarm|emit|invoke|kill|lock|play|quicklocation|runcmd|short_video|siren|start|stop|unkill|unlock',
];
/** Whose task doesn't say so, or that have none. */
const OTHERS = [
  'DoLogout|OTPRequest|OTPVerify|PhoneVerify/(request|verify)|PopMessage|SendSMS|SwitchJsLanguage',
  'DriveReport/report|Invoices/quickpay|Payroll/calculate|ShortsMessages/dosms|TaxiPush/test',
];
const CHANGE = new RegExp(`/(.*[_-])?(${VERBS.join('|')})|^(${OTHERS.join('|')})$`);

/** Many changes travel as GET. */
const isChange = (request: DemoRequest) => request.method !== 'GET' || CHANGE.test(callOf(request));
