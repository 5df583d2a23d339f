import type { Translate } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { isAsSent } from '@/core/state/likeness';
import { FIRST, soon } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';

import { listAffordances, listIotVehicles, type AffordanceParam } from '../api/accessories';
import type { IotRule } from '../api/rules';

type Trigger = Pick<IotRule, 'vindex' | 'model' | 'event_id' | 'cond_expr'>;

/**
 * The event that sets a rule off and its condition, by their identifiers. A model's page shows the labels larger, and with
 * those the rule would never run. Asks about an event that no accessory concerned has, or that can't be looked up.
 */
export async function triggerBy(rule: Trigger, isNew: boolean, agree: Agree, t: Translate) {
  const { model, event_id, cond_expr } = rule;
  if (!event_id && !cond_expr) return { event_id, cond_expr };
  // First the vehicles are read, then their models.
  const events = (await soon(eventsFor(rule), isNew ? 2 * FIRST : undefined)) ?? [];
  const event = events.find(({ id }) => id === event_id) ?? events.find(({ label }) => isAsSent(label, event_id));
  if (event_id && !event && isNew) {
    const name = [model, event_id].filter(Boolean).join(' · ');
    const hint = t('Event identifier from the model sheet. Empty = any event.');
    await agree({ title: t('Event'), text: `${t('Unknown')}: ${name}\n\n${hint}`, accept: t('Save') });
  }
  const told = event_id ? (event?.params ?? []) : events.flatMap(({ params }) => params);
  return { event_id: event?.id ?? event_id, cond_expr: conditionOn(told, cond_expr) };
}

/** What stands in quotes, or the name of what is compared. */
const NAMES = /"[^"]*"|'[^']*'|(^|[(!]|&&|\|\||\b(?:and|or)\b)(\s*)([^\s<>=!()"'&|][^<>=!()"'&|]*?)(?=\s*[<>=!])/gi;
/** What stands in quotes, or a number with a decimal comma, up to that. */
const COMMAS = /"[^"]*"|'[^']*'|([<>]=?\s*-?\d+),(?=\d\d?(?![\d,]))/g;

/** "Temperature > 8,5" as the server reads it: "temperature > 8.5". All else stays as it was typed. */
const conditionOn = (params: readonly AffordanceParam[], condition: string) =>
  condition
    .replace(NAMES, (all, before?: string, blank = '', name = '') => {
      const param = params.find(({ id }) => id === name) ?? params.find(({ label }) => isAsSent(label, name));
      return before === undefined || !param ? all : before + blank + param.id;
    })
    .replace(COMMAS, (all, whole?: string) => (whole ? `${whole}.` : all));

async function eventsFor({ vindex, model }: Trigger) {
  const vehicles = model ? [] : await listIotVehicles();
  const fitted = vehicles.filter(({ oid }) => !vindex || oid === vindex).flatMap(({ models }) => models);
  const parts = await Promise.all((model ? [model] : [...new Set(fitted)]).map(partsOf));
  return parts.flat().filter(({ kind }) => kind === 'EVENT');
}

/** None for a model that the server doesn't know. */
const partsOf = (model: string) =>
  listAffordances(model).catch((failure: unknown) => {
    if (failure instanceof Refused) return [];
    throw failure;
  });
