import { HOUR, stateAt } from '../../world/days';
import { chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import { isConnected, stateOf, type Accessory } from './fitted';
import type { Action, Event, Values } from './types';

/** Something that an accessory reported, or was told to do. */
export interface Happening {
  accessory: Accessory;
  at: number;
  event: string;
  channel: string;
  data: Values;
}

function happening(accessory: Accessory, event: Event, at: number, is: Values, was: Values): Happening {
  const own = (event.params ?? []).flatMap(({ id }) => (is[id] === undefined ? [] : [[id, is[id]]]));
  const data = { ...Object.fromEntries(own), ...event.data?.(is, was) };
  return { accessory, at, event: event.id, channel: event.channel ?? '', data };
}

interface Fitted {
  fleet: Fleet;
  accessories: readonly Accessory[];
}

/** What a change of its state makes an accessory report. */
export const raisedBy = (accessory: Accessory, at: number, is: Values, was: Values): Happening[] =>
  accessory.model.events
    .filter((event) => event.raised?.(is, was))
    .map((event) => happening(accessory, event, at, is, was));

/** What the real accessories reported after one moment and up to another, oldest first, at one look in every `every`. */
export function reported({ fleet, accessories }: Fitted, after: number, until: number, every: number): Happening[] {
  return accessories
    .filter(({ simulated }) => !simulated)
    .flatMap((accessory) => {
      const { vehicle, model } = accessory;
      const shift = Math.floor(chance(vehicle.vindex, accessory.key.length, 103) * every);
      const found: Happening[] = [];
      let was: Values | undefined;
      for (let turn = Math.floor((after - shift) / every) + 1; turn * every + shift <= until; turn++) {
        const at = turn * every + shift;
        if (!isConnected(vehicle, at)) continue;
        was ??= stateOf(fleet, accessory, at - every);
        const is = stateOf(fleet, accessory, at);
        found.push(...raisedBy(accessory, at, is, was));
        // A parked vehicle saves its battery.
        if (turn % (HOUR / every) === 0 || stateAt(vehicle, at).engine)
          for (const event of model.events) if (event.regular) found.push(happening(accessory, event, at, is, was));
        was = is;
      }
      return found;
    })
    .sort((a, b) => a.at - b.at);
}

/** Carries an action out, once for each call, and gives what is heard of it. */
export function carryOut(fleet: Fleet, accessory: Accessory, action: Action, given: Values, at: number): Happening[] {
  const was = stateOf(fleet, accessory, at);
  Object.assign(accessory.set, action.does?.(given, was));
  const order = { accessory, at, event: 'command', channel: '', data: { action: action.id, ...given } };
  return [order, ...raisedBy(accessory, at, stateOf(fleet, accessory, at), was)];
}
