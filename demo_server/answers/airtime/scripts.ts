/** How prepaid SIM cards are topped up. The whole platform shares these scripts. */
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import type { Tracker } from '../trackers/managed';

/**
 * This list and NUMBERS drive both the Fields type and readFields, so a column added to either
 * reaches the two at once.
 */
const TEXTS = ['carrier_code', 'ussd_tmpl', 'adjust_ussd_tmpl', 'success_tmpl', 'failed_tmpl'] as const;
const NUMBERS = [
  ...(['network', 'periodic', 'amount', 'adjust', 'volume', 'adjust_volume', 'adjust_validity'] as const),
  ...(['send_mode', 'reply_mode', 'network_response_method', 'accept_dalmuro', 'do_stream'] as const),
  ...(['booster_script_id', 'default_network_script', 'carrier_auto_renew'] as const),
  ...(['minimum_main_visible_days', 'minimum_adjust_visible_days'] as const),
] as const;

type Fields = Record<(typeof TEXTS)[number], string> & Record<(typeof NUMBERS)[number], number>;
export type Script = Fields & { id: number; script_name: string };

/** A form leaves out nothing, but its numbers come as texts. */
export const readFields = (given: Readonly<Record<string, string | number | undefined>>) =>
  Object.fromEntries([
    ...TEXTS.map((name) => [name, given[name] ?? '']),
    ...NUMBERS.map((name) => [name, Number(given[name]) || 0]),
  ]) as Fields;

/**
 * Values of periodic. Script 5 sets 0, which is none of the three.
 */
const [DAILY, WEEKLY, MONTHLY] = [1, 2, 3];

/**
 * The answers that edit scripts push to this array, splice it and alter its objects, so the
 * builder has to make new objects at each call.
 */
export const scriptsOf = perWorld((): Script[] => {
  // What is given comes after the defaults and wins: script 7 turns the monthly 3 into 2. Columns
  // that neither names become '' or 0 in readFields.
  const script = (id: number, script_name: string, given: Partial<Fields>) => ({
    id,
    script_name,
    ...readFields({ periodic: MONTHLY, network: 1, send_mode: 2, reply_mode: 1, ...given }),
  });
  // Shared by scripts 1, 4 and 5, whose own values are spread after it and so take precedence.
  const lagune = {
    carrier_code: 'LAG',
    ussd_tmpl: '*155*1*{number}*{amount}#',
    adjust_ussd_tmpl: '*155*4*{number}*{amount}#',
    success_tmpl: 'recharge .* effectuée',
    failed_tmpl: 'solde insuffisant|échec',
    minimum_main_visible_days: 5,
  };
  const baobab = {
    carrier_code: 'BAO',
    ussd_tmpl: '*880*{amount}*{number}#',
    adjust_ussd_tmpl: '*880*7*{amount}*{number}#',
    success_tmpl: 'transaction \\d+ réussie',
    failed_tmpl: 'non abouti|insuffisant',
    network_response_method: 2,
  };
  // The ids are referred to by number: firstScript returns 1, 2, 3, 4 and 6, and script 4 names 5
  // in booster_script_id. Renumbering one means changing those places as well.
  return [
    script(1, 'Lagune *155#', {
      ...lagune,
      amount: 2000,
      adjust: 500,
      volume: 300,
      adjust_volume: 75,
      adjust_validity: 7,
      default_network_script: 1,
    }),
    script(2, 'Baobab *880#', { ...baobab, amount: 1000, adjust: 250, volume: 200, default_network_script: 1 }),
    script(3, 'Fleuve SMS', {
      carrier_code: 'FLV',
      amount: 1500,
      volume: 250,
      ussd_tmpl: '*144*{number}*{amount}#',
      send_mode: 3,
      success_tmpl: 'OK {amount}',
      failed_tmpl: 'KO',
      default_network_script: 1,
      carrier_auto_renew: 1,
    }),
    script(4, 'Lagune vidéo', { ...lagune, amount: 10_000, adjust: 2500, volume: 15_000, booster_script_id: 5 }),
    script(5, 'Lagune boost 5 Go', { ...lagune, periodic: 0, amount: 3000, volume: 5000, do_stream: 1 }),
    script(6, 'Baobab vidéo', { ...baobab, amount: 9500, volume: 12_000, do_stream: 1, carrier_auto_renew: 1 }),
    script(7, 'Baobab semaine', { ...baobab, periodic: WEEKLY, amount: 350, volume: 50 }),
    script(8, 'Fleuve jour', { carrier_code: 'FLV', periodic: DAILY, amount: 100, ussd_tmpl: '*144*1*{number}#' }),
  ];
});

/**
 * Gives undefined for an id that no script has, so callers need an answer for that case.
 */
export const scriptBy = (world: World, id: number) => scriptsOf(world).find((script) => script.id === id);

/** Cards in vehicles with cameras need more than those that only report positions. */
export function firstScript({ carrier, vehicle }: Tracker) {
  // FLV has no second script for cameras, so its cards go on to script 3 below. With cameras, LAG
  // gets 4 instead of 1 and BAO 6 instead of 2.
  if (vehicle.cameras && carrier !== 'FLV') return carrier === 'LAG' ? 4 : 6;
  return { LAG: 1, BAO: 2, FLV: 3 }[carrier];
}

/**
 * Script 1 with the SIM +237600000000 and the amount 2000 gives *155*1*600000000*2000#. Each
 * replace fills only the first place it finds, so a template may name each placeholder once. One
 * without {amount}, as in script 8, simply ignores the amount.
 */
export function codeFor({ ussd_tmpl }: Script, sim: string, amount: number) {
  return ussd_tmpl.replace('{number}', sim.replace('+237', '')).replace('{amount}', String(amount));
}
