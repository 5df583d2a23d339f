import { HOUR, MINUTE } from '../../world/days';
import { OWNER } from '../../world/accounts';
import { perAccount } from '../../world/kept';
import type { Fleet } from '../../world/world';
import { firstRules } from './demo_rules';
import { fittedTo, type Accessory } from './fitted';
import { raisedBy, reported, type Happening } from './happenings';
import { applies, execute, type Rule, type Run } from './rules';

/** An account's accessories, with what they reported and what the rules made of it. */
export interface Site {
  fleet: Fleet;
  accessories: Accessory[];
  rules: Rule[];
  /** Oldest first, as are the runs. */
  bus: Happening[];
  runs: Run[];
  /** Up to when the bus has been read. */
  heard: number;
}

const PAST = 24 * HOUR;
const OFTEN = 2 * MINUTE;
/** Whoever asks first waits until the time before the start is worked out. */
const SELDOM = 6 * MINUTE;
const KEPT = 5000;

const kept = perAccount((fleet): Site => {
  const { began } = fleet.world;
  const rules = firstRules(fleet.account.id === OWNER);
  const site: Site = { fleet, accessories: fittedTo(fleet), rules, bus: [], runs: [], heard: began - PAST };
  const trial = site.accessories.find(({ simulated }) => simulated);
  if (trial) {
    listen(site, began - 2 * HOUR, SELDOM);
    publish(
      site,
      raisedBy(trial, began - 2 * HOUR, { temperature: 11.5, limit_high: 8 }, { temperature: 4, limit_high: 8 }),
    );
  }
  listen(site, began, SELDOM);
  return site;
});

/** An account's accessories at this moment. */
export function siteOf(fleet: Fleet, now: number): Site {
  const site = kept(fleet);
  listen(site, now);
  return site;
}

function listen(site: Site, now: number, every = OFTEN) {
  if (now <= site.heard) return;
  const after = Math.max(site.heard, now - PAST);
  site.heard = now;
  publish(site, reported(site, after, now, every));
}

/** Puts events on the bus and lets the rules act on them. What a rule sets off is heard, but starts no other rule. */
export function publish(site: Site, happenings: readonly Happening[]) {
  for (const cause of happenings) {
    site.bus.push(cause);
    if (cause.event === 'command') continue;
    for (const rule of site.rules.filter((one) => applies(one, cause))) site.runs.push(run(site, rule, cause));
  }
  site.bus.splice(0, site.bus.length - KEPT);
  site.runs.splice(0, site.runs.length - KEPT);
}

function run(site: Site, rule: Rule, cause: Happening): Run {
  const last = site.runs.findLast((one) => one.rule.id === rule.id && one.outcome !== 'THROTTLED');
  if (last && cause.at - last.cause.at < rule.min_interval * 1000)
    return { rule, cause, outcome: 'THROTTLED', detail: `Less than ${rule.min_interval} s after the last run` };
  return execute(site.fleet, site.accessories, rule, cause, (heard) => site.bus.push(...heard));
}
