/*
 * Checks which requests go unharmed when a fault concerns only changes. The first test turns each
 * selector of the open and signed-in answers into a GET request, keeps those that faultFor still
 * calls 'ok' under 'losing', and compares their tasks with READS. The second sets a fault for one
 * single call and looks at how that call fares.
 */
import * as answers from './answers';
import { faultFor } from './faults';

/** The tasks that change nothing, beside every "get" and "list"; of an answer without tasks its own name. */
const READS = `
  CarLock CheckAuth InvoicePreview Patrova TopBarAccount access account addr affordances alarms analyze anomalies
  batchstatus by_client capability catalog categories checkdirty clients codes compatible compute customers
  daily_stats dashboard data dev_info device_models device_types draft_get drivers employees events export
  fleet_status fuel_clients fuel_levels geoid groups grp history history_days hosts image instances interpolate
  iot_clients iot_vehicles items lic list_payslips low_fuel members modules nearby outline overview partners
  quickactions recap rep request revenue rule_log search stats status summary synthesis tanks top_consumers trace
  tracking unpaid_invoices veh vehicles vehicles_for_profile weekly weekly_stats
`;

const asked = (params: Record<string, string>) => ({ method: 'GET', path: '/Helper', params }) as const;

test('whatever an answer changes can get lost, though it is asked for with GET', () => {
  const safe = Object.keys({ ...answers.open, ...answers.signedIn }).flatMap((selector) => {
    const [kind = '', name = kind, ...rest] = selector.split('/');
    // Read from the end: the last piece is the task and the one before it the select, so a lone
    // piece counts as a task.
    const [task = '', select = ''] = rest.reverse();
    const fate = faultFor({ mode: 'losing', calls: {} }, asked({ [kind]: name, task, select }));
    return fate === 'ok' ? [task || name] : [];
  });
  // "list" drops out only at the end of a task, which is why list_payslips has to stand in READS.
  const others = safe.filter((task) => !/^(get|load$|lst$)|list$/i.test(task));
  // The plain sort puts capitals before small letters, and READS must keep that order.
  expect([...new Set(others)].sort()).toEqual(READS.trim().split(/\s+/));
});

test.each([
  ['CarLock/siren', { frm: 'CarLock', task: 'siren' }, 'losing'],
  ['CarLock/status', { frm: 'CarLock', task: 'status' }, 'ok'],
  ['DriversSettings/syncbadges', { frm: 'DriversSettings', select: 'syncbadges' }, 'losing'],
  ['PhoneVerify/request', { sys: 'PhoneVerify', task: 'request' }, 'losing'],
  ['AccountSetting/request', { plug: 'AccountSetting', task: 'request' }, 'ok'],
  ['OTPRequest', { sys: 'OTPRequest' }, 'losing'],
  ['CheckAuth', { sys: 'CheckAuth' }, 'ok'],
])('told to lose the answers to %s alone', (call, params: Record<string, string>, fate) => {
  expect(faultFor({ mode: 'ok', calls: { [call]: 'losing' } }, asked(params))).toBe(fate);
});
