import type { Translate } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { isAsSent } from '@/core/state/likeness';
import { FIRST, soon } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';

import { listAffordances, listIotVehicles } from '../api/accessories';
import type { IotRule } from '../api/rules';

type Trigger = Pick<IotRule, 'vindex' | 'model' | 'event_id'>;

/**
 * The identifier of the event that sets a rule off. A model's page shows its label larger, and with that the rule would
 * never run. Asks about an event that no accessory concerned has, or that can't be looked up.
 */
export async function eventOf(rule: Trigger, agree: Agree, t: Translate) {
  const { model, event_id } = rule;
  if (!event_id) return event_id;
  // First the vehicles are read, then their models.
  const events = (await soon(eventsFor(rule), 2 * FIRST)) ?? [];
  const event = events.find(({ id }) => id === event_id) ?? events.find(({ label }) => isAsSent(label, event_id));
  if (event) return event.id;
  const name = [model, event_id].filter(Boolean).join(' · ');
  const hint = t('Event identifier from the model sheet. Empty = any event.');
  await agree({ title: t('Event'), text: `${t('Unknown')}: ${name}\n\n${hint}`, accept: t('Save') });
  return event_id;
}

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
