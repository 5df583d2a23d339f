/** What was done about a customer, as its invoices and payments ask for it. */
import { NO_RIGHT, type Answers } from '../../context';
import { dateText, midnight } from '../../world/clock';
import type { Client } from '../../world/clients';
import { DAY, HOUR } from '../../world/days';
import { chance, pick } from '../../world/random';
import { INVOICE, type BillingDocument } from '../invoicing/books';
import { onClient } from '../invoicing/desk';
import { isPaid, lastPaymentOf } from '../invoicing/money';
import { colleaguesIn } from '../organizer/staff';
import { pageOf } from '../page';

interface Action {
  id: number;
  typename: string;
  action: string;
  /**
   * The moment it happened; the answer sorts by it, then gives date and elapsdays in its place.
   */
  at: number;
}

/** Days after an invoice at which somebody asks about it, if it isn't paid by then. */
const REMINDERS: readonly (readonly [after: number, typename: string, action: string])[] = [
  [21, 'Relance', 'Relance par téléphone pour la facture {0}. Le client promet un virement.'],
  [40, 'Relance', 'Second reminder by e-mail, invoice {0}'],
  [65, 'Recouvrement', 'Mise en demeure remise au client pour la facture {0}'],
  [100, 'Recouvrement', 'Échéancier proposé pour la facture {0}: trois versements'],
];

const VISITS = [
  'Visite de courtoisie, le client est satisfait du suivi',
  'Présentation des caméras embarquées, devis à envoyer',
  'Contrôle des boîtiers sur site',
  'Training of two dispatchers',
];

function actionsOn(document: BillingDocument, now: number): Action[] {
  const { at, id, number } = document;
  // A paid invoice stops at its last payment, an unpaid one at now. Paid 50 days after its issue,
  // it keeps the reminders of days 21 and 40 but not those of 65 and 100.
  const until = Math.min(now, isPaid(document) ? (lastPaymentOf(document)?.at ?? now) : now);
  // Capped at now, so that an invoice less than two hours old isn't shown as sent in the future.
  const sent = { at: Math.min(at + 2 * HOUR, now), typename: 'Facturation', action: `Facture ${number} envoyée` };
  const asked = REMINDERS.map(([after, typename, action]) => {
    return { at: midnight(at, after) + 10 * HOUR, typename, action: action.replace('{0}', String(number)) };
  });
  // Ids are the document's id times 10 plus the place in the list: document 37 with two reminders
  // gives 370, 371 and 372. With at most five actions each, two documents' ids don't run into each
  // other.
  return [sent, ...asked.filter((one) => one.at < until)].map((one, index) => ({ ...one, id: id * 10 + index }));
}

/** Every few months somebody calls on a customer that has a fleet. */
function visitsTo({ id, since, vehicles }: Client, now: number): Action[] {
  if (vehicles < 4) return [];
  // The factor shifts each distance per customer: a chance of 0.5 gives 0.6 + 0.4 = 1 and leaves
  // 35 days as they are, while 0.25 gives 0.8 and 28 days.
  const days = [35, 130, 250].map((day) => Math.round(day * (0.6 + chance(id, day, 681) * 0.8)));
  // Ids and texts are given before the filter, so a visit keeps them even when others fall before
  // the customer's start and drop out.
  return days
    .map((day, index) => ({
      id: id * 10 + index,
      at: midnight(now, -day) + 11 * HOUR,
      typename: 'Visite',
      action: pick(VISITS, id, index, 682),
    }))
    .filter(({ at }) => at > since);
}

export const actionAnswers: Answers = {
  'plug/Invoices/quickactions': onClient('clientid', (client, context, { documents, handlesPayments }) => {
    // What is noted about a customer is not for his eyes.
    if (!handlesPayments) return NO_RIGHT;
    const { now, world } = context;
    const colleagues = colleaguesIn(world, client.partner);
    const invoices = documents.filter((one) => one.client === client && one.type === INVOICE && one.valid);
    // Visits are counted back from the world's beginning and stay on their dates, while reminders
    // appear as now moves on.
    const actions = [...invoices.flatMap((one) => actionsOn(one, now)), ...visitsTo(client, world.began)];
    // Newest first. The days are counted from midnight to midnight, so something from 23:00
    // yesterday is already 1 day old.
    const rows = actions
      .sort((a, b) => b.at - a.at)
      .map(({ at, ...action }) => ({
        ...action,
        date: dateText(at),
        elapsdays: Math.round((midnight(now) - midnight(at)) / DAY),
        employee: colleagues.length ? pick(colleagues, action.id, 683).fullname : '',
        obs_count: action.typename === 'Facturation' ? 0 : Math.floor(chance(action.id, 684) * 4),
      }));
    return pageOf(context, rows);
  }),
};
