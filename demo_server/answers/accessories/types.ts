import type { State } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import type { Fleet } from '../../world/world';

export type Value = string | number;
export type Values = Record<string, Value>;

/** What a reading follows from. */
export interface Moment {
  fleet: Fleet;
  vehicle: Vehicle;
  state: State;
}

interface Field {
  id: string;
  label: string;
  type: 'float' | 'int' | 'string';
  unit?: string;
  range?: readonly [low: number, high: number];
  descript?: string;
}

export interface Param extends Field {
  required?: boolean;
  allowed?: readonly string[];
  preset?: Value;
}

export interface Property extends Field {
  read: (moment: Moment) => Value;
  writable?: boolean;
  channel?: string;
}

export interface Action {
  id: string;
  label: string;
  descript?: string;
  params?: readonly Param[];
  /** What it changes in the accessory's state. */
  does?: (given: Values, state: Values) => Values;
  /** Known to the accessory, but the tracker has no command for it. */
  unsendable?: boolean;
}

export interface Event {
  id: string;
  label: string;
  descript?: string;
  channel?: string;
  /** The values that come with it; each is the property of the same name, unless `data` gives it. */
  params?: readonly Param[];
  data?: (is: Values, was: Values) => Values;
  /** Sent every few minutes, whatever happens. */
  regular?: boolean;
  /** Whether a change of the state raises it. */
  raised?: (is: Values, was: Values) => boolean;
}

export interface Model {
  model: string;
  vendor: string;
  category: string;
  descript: string;
  /** The links over which it can reach a tracker, the best one first. */
  links: readonly string[];
  properties: readonly Property[];
  actions: readonly Action[];
  events: readonly Event[];
}
