import type { Session, Sessions } from './sessions';
import type { DemoFile, DemoRequest } from './types';
import type { Account, SubUser } from './world/accounts';
import type { Vehicle } from './world/fleet_types';
import type { Fleet, World } from './world/world';

/** What an answer may use before anybody is signed in. */
export interface OpenContext {
  params: Record<string, string>;
  files: Record<string, DemoFile>;
  method: DemoRequest['method'];
  /** Scheme, host and port for addresses in replies. */
  origin: string;
  now: number;
  world: World;
  sessions: Sessions;
  /** The session that the request came with, if it is a good one. */
  session?: Session;
  /** Headers of the reply; an answer may add some. */
  headers: Record<string, string>;
  /** Sends a line to the sockets of an account, `later` milliseconds from now, if it `holds` then. */
  tell(account: number, line: string, later?: number, holds?: () => boolean): void;
}

export interface Context extends OpenContext {
  session: Session;
  account: Account;
  /** Set when a sub-user is signed in. */
  user?: SubUser;
  fleet: Fleet;
  /** The vehicles that this person may see. */
  vehicles: Vehicle[];
  /** One of them, by the parameter of that name. */
  vehicle(parameter: string): Vehicle | undefined;
  /** Whether this person may send commands and change what the account owns. */
  manages: boolean;
}

/**
 * Answers by selector, the most exact one first: "frm/GeoZonesEdit/items/new" (with `select` and `task`),
 * "frm/GeoZonesEdit/items", "frm/GeoZonesEdit/new" (with `task` alone), "frm/GeoZonesEdit". Where two packages have
 * a plug-in of one name, the package tells them apart: "plug/customers.Customers/list" comes before
 * "plug/Customers/list". What an answer returns is the reply's body.
 */
export type Answers = Record<string, (context: Context) => unknown>;
export type OpenAnswers = Record<string, (context: OpenContext) => unknown>;

/** Joins tables of answers. Spreading them would let a selector that is given twice silently replace the first. */
export function merge(...tables: Answers[]): Answers {
  const merged: Answers = {};
  for (const [selector, answer] of tables.flatMap((table) => Object.entries(table))) {
    if (Object.hasOwn(merged, selector)) throw new Error(`The selector "${selector}" is answered twice.`);
    merged[selector] = answer;
  }
  return merged;
}

/** A refusal in every form that the platform's callers look for. */
export function refused(token: string) {
  return { success: false, msg: token, message: token };
}

export const NO_RIGHT = refused('_NO_RIGHT_');
