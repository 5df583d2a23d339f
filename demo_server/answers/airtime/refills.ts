/** The queue of refills, as the desk works through it. */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { dateText, dayText } from '../../world/clock';
import { perWorld } from '../../world/kept';
import { fullRecord } from '../../world/records';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { CARRIERS, managedAccounts, managedTrackers, nameOf } from '../trackers/managed';
import { cardsOf, DONE_STATE, FAILED, lastRefill, WAITING, type Refill } from './cards';
import { codeFor, scriptBy } from './scripts';

/** What the desk still has at each carrier. At one of them it is less than its waiting refills need. */
export const balancesOf = perWorld(() => ({ LAG: 640_000, BAO: 18_500, FLV: 90_000 }));

/** Those of one account, or of all that this person manages. */
function refillsOf(context: Context, customer?: string): Refill[] {
  const { world, user } = context;
  const accounts = managedAccounts(context).filter(({ id }) => !customer || id === Number(customer));
  const refills = accounts.flatMap((account) =>
    [...cardsOf(world.fleet(account)).values()].flatMap((one) => one.refills),
  );
  if (!user?.vgroups) return refills;
  const seen = new Set(managedTrackers(context, customer));
  return refills.filter(({ card }) => seen.has(card.tracker));
}

/** The platform writes some of its numbers as texts, and a flag now so, now so. */
function row({ world, now }: Context, refill: Refill) {
  const { id, card, amount, status, retry, queued, reply } = refill;
  const { fleet, vehicle, sim, carrier } = card.tracker;
  const record = fullRecord(fleet, vehicle, now);
  const live = 'pw' in record ? record : undefined;
  const script = scriptBy(world, card.script);
  const last = lastRefill(card);
  return {
    id,
    vindex: vehicle.vindex,
    tag: vehicle.tag,
    smsno: sim,
    status,
    retry: String(retry),
    carrier: CARRIERS[carrier],
    carrier_name: CARRIERS[carrier],
    carrier_code: carrier,
    amount: amount.toFixed(2),
    script_name: script?.script_name ?? null,
    ussd: script && status !== DONE_STATE ? codeFor(script, sim, amount) : '',
    date: dateText(queued),
    last_connect: live?.dt ?? '',
    last_prepaid: last?.ended ? dateText(last.ended) : '',
    last_prepaid_amount: last?.amount ?? 0,
    battv: live ? live.pw.vbatt.toFixed(2) : null,
    connected: live?.cnx ? [true, 1, 'true'][id % 3] : false,
    sms: reply,
    loc: live?.loc ?? '',
  };
}

function list(context: Context) {
  const { customerid, carrier_code, query = '' } = context.params;
  const wanted = query.trim().toLowerCase();
  const found = refillsOf(context, customerid).filter(({ card: { tracker } }) => {
    const isOf = !carrier_code || tracker.carrier === carrier_code;
    return isOf && [tracker.vehicle.tag, tracker.sim].some((text) => text.toLowerCase().includes(wanted));
  });
  found.sort((a, b) => (tagOf(a) === tagOf(b) ? a.id - b.id : tagOf(a) < tagOf(b) ? -1 : 1));
  const { rows, ...page } = pageOf(context, found);
  return { ...page, rows: rows.map((one) => row(context, one)) };
}

const tagOf = ({ card }: Refill) => card.tracker.vehicle.tag;

function customers(context: Context) {
  const wanted = context.params.query?.trim().toLowerCase() ?? '';
  const found = managedAccounts(context).flatMap((account) => {
    const refills = refillsOf(context, String(account.id));
    const name = nameOf(account);
    if (!refills.length || !name.toLowerCase().includes(wanted)) return [];
    return {
      id: String(account.id),
      acctype: account.company ? 1 : 0,
      name,
      amount: sumOf(refills),
      total: refills.length,
    };
  });
  found.sort((a, b) => a.name.localeCompare(b.name));
  return pageOf(context, found);
}

const sumOf = (refills: readonly Refill[]) => refills.reduce((sum, { amount }) => sum + amount, 0);

/** Carried out with success since the day began, and since the month did. */
function successes(refills: readonly Refill[], now: number) {
  const done = refills.filter(({ status }) => status === DONE_STATE);
  const since = (length: number) =>
    done.filter(({ ended = 0 }) => dayText(ended).slice(0, length) === dayText(now).slice(0, length));
  return { today: since(10), month: since(7) };
}

function batchStatus(context: Context) {
  const { customerid, limit_per_section: limit } = context.params;
  const refills = refillsOf(context, customerid);
  const pending = refills.filter((one) => one.status === WAITING);
  const failed = refills.filter((one) => one.status === FAILED);
  const { today, month } = successes(refills, context.now);
  const newest = (some: Refill[]) =>
    some
      .sort((a, b) => (b.ended ?? b.queued) - (a.ended ?? a.queued))
      .slice(0, Number(limit) || 50)
      .map((one) => row(context, one));
  const data = {
    pending: newest(pending),
    completed: newest(month),
    failed: newest(failed),
    stats: {
      pending_count: pending.length,
      pending_amount: sumOf(pending),
      failed_count: failed.length,
      today_success_count: today.length,
      today_success_amount: sumOf(today),
      month_success_count: month.length,
      month_success_amount: String(sumOf(month)),
    },
  };
  return { success: true, data };
}

/** Every success is taken from the carrier's balance, a second one of the same refill too. */
function commit(context: Context) {
  const { params, now, world } = context;
  const refills = chosen(context);
  if (!refills.length) return refused('These refills are no longer in the queue.');
  for (const refill of refills) {
    const isDone = params.success === 'true';
    Object.assign(refill, { status: isDone ? DONE_STATE : FAILED, ended: now, reply: params.sms || params.msg || '' });
    if (isDone) balancesOf(world)[refill.card.tracker.carrier] -= refill.amount;
    else refill.retry += 1;
  }
  return DONE;
}

function chosen(context: Context) {
  const ids = new Set((context.params.selids ?? '').split(',').map(Number));
  return refillsOf(context).filter(({ id }) => ids.has(id));
}

function remove(context: Context) {
  for (const refill of chosen(context)) refill.card.refills.splice(refill.card.refills.indexOf(refill), 1);
  return DONE;
}

function changeScript(context: Context) {
  const { vindex, scriptid } = context.params;
  const tracker = managedTrackers(context).find(({ vehicle }) => vehicle.vindex === Number(vindex));
  const card = tracker && cardsOf(tracker.fleet).get(tracker.vehicle.vindex);
  if (!card || !scriptBy(context.world, Number(scriptid))) return refused('_NOT_FOUND_');
  card.script = Number(scriptid);
  return DONE;
}

const isCarrier = (code: string | undefined): code is keyof typeof CARRIERS => Object.hasOwn(CARRIERS, code ?? '');

function changeBalance({ params, world }: Context) {
  const { carrier_code: carrier, balance } = params;
  if (!isCarrier(carrier) || !balance || Number.isNaN(Number(balance))) return refused('_INVALID_');
  balancesOf(world)[carrier] = Number(balance);
  return DONE;
}

function status(context: Context) {
  const refills = refillsOf(context);
  const { today, month } = successes(refills, context.now);
  const waiting = refills.filter((one) => one.status === WAITING);
  const balances = Object.entries(balancesOf(context.world)) as [keyof typeof CARRIERS, number][];
  const pendings = balances.map(([carrier_code]) => {
    const its = waiting.filter(({ card }) => card.tracker.carrier === carrier_code);
    return { carrier_code, pending: String(sumOf(its)) };
  });
  const figures = {
    pending: sumOf(waiting),
    today: sumOf(today),
    month: String(sumOf(month)),
    balance: balances.reduce((sum, [, balance]) => sum + balance, 0),
    pendings: pendings.filter(({ pending }) => pending !== '0'),
    balances: balances.map(([code, balance]) => ({
      carrier: CARRIERS[code],
      carrier_code: code,
      balance: balance.toFixed(2),
    })),
  };
  return { success: true, rows: [figures] };
}

/** The codes are dialled at the desk of the operator and of its partners: nobody else says what came of them. */
const atDesk = (answer: (context: Context) => unknown) => (context: Context) =>
  context.manages && (context.account.id === OPERATOR || context.account.partner) ? answer(context) : NO_RIGHT;

/** The queue, its accounts and the balances are told apart by `folder`. */
const inFolder = (folders: Answers) => (context: Context) =>
  folders[context.params.folder ?? '']?.(context) ?? refused('_UNKNOWN_');

export const refillAnswers: Answers = {
  'plug/airtime.Widget/status': status,
  'plug/Airtime/list': inFolder({ vehicles: list, customers }),
  'plug/Airtime/batchstatus': batchStatus,
  'plug/Airtime/commit': atDesk(commit),
  'plug/Airtime/delete': atDesk(remove),
  'plug/Airtime/changescript': atDesk(changeScript),
  'plug/Airtime/update': inFolder({ balance: atDesk(changeBalance) }),
};
