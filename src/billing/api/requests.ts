/** How the invoicing plug-ins on the server are asked. */
import { emitBilling, type BillingTopic } from '@/core/billing/changes';
import { ask } from '@/core/server/ask';
import { api, type Fields } from '@/core/server/http';
import { readPage } from '@/core/server/plug_ins';
import { record, text } from '@/core/server/read';
import { accepted, answered, confirmed, Refused } from '@/core/server/replies';
import { NothingSent } from '@/core/server/wire';

export const PACKAGE = 'invoices';

/**
 * The reply to a question for a list. One with rows is a list, even an empty one that the server calls no success. Nothing
 * at all and a bare "false" are none: they would read as no debts, no payments.
 */
export function listed(reply: unknown) {
  if (Array.isArray(record(reply).rows)) return readPage({ ...record(reply), success: true });
  if (answered(reply) === null || typeof reply === 'boolean') throw new Refused('');
  return readPage(reply);
}

export const billingList = async (plug: string, task: string, params: Fields = {}) =>
  listed(await ask({ plug, package: PACKAGE, task, ...params }));

let together: Set<BillingTopic> | undefined;

/** Tells the open screens what has changed. */
export function tellScreens(...topics: readonly BillingTopic[]) {
  if (!together) return emitBilling(...topics);
  for (const topic of topics) together.add(topic);
}

/** For several changes that make one: the open screens are told when all is done, and so read once. */
export async function asOneChange<Result>(work: () => Promise<Result>): Promise<Result> {
  if (together) return work();
  const topics = (together = new Set());
  try {
    return await work();
  } finally {
    together = undefined;
    emitBilling(...topics);
  }
}

/**
 * Sends a change, once: all of them move money or make records. Gives what `read` makes of the reply, after the open
 * screens have been told. They are told of one that failed too: without an answer it may have been carried out, and one
 * that is refused mostly is so for something that they don't show yet.
 */
export async function sendChange<Result>(
  fields: Fields,
  params: Fields,
  topics: readonly BillingTopic[],
  read: (reply: unknown) => Result,
): Promise<Result> {
  try {
    const result = read(answered((await api.post('', fields, { params, once: true })).data));
    tellScreens(...topics);
    return result;
  } catch (failure) {
    if (!(failure instanceof NothingSent)) tellScreens(...topics);
    throw failure;
  }
}

export const billingWrite = <Result>(
  { plug, task, ...fields }: Fields & { plug: string; task: string },
  topics: readonly BillingTopic[],
  read: (reply: unknown) => Result,
) => sendChange({ task, ...fields }, { plug, package: PACKAGE }, topics, read);

/** For replies that say no more than that it was done. */
export const done = (reply: unknown) => void confirmed(reply);

/** The number that a reply is or begins with; undefined when it is none, as the server's "false". */
export function parsePlainNumber(reply: unknown): number | undefined {
  const read = typeof reply === 'number' ? reply : Number.parseFloat(text(reply));
  return Number.isFinite(read) ? read : undefined;
}

/** For replies that are the customer's new balance, or a refusal. */
export function newBalance(reply: unknown): number {
  const balance = parsePlainNumber(reply);
  if (balance === undefined) throw new Refused(text(record(accepted(reply)).msg));
  return balance;
}
