/*
 * Answers the document editor's requests to list, read, add, change and delete letters. An
 * account's letters begin as samples made from its customers and TEXTS, and are then kept in one
 * array that every answer here reads or changes in place. Changes pass through managing first, and
 * those to an existing letter also through onKnown, which looks it up. What goes out is made by
 * rowOf, never the stored letter itself.
 */
import { refused, type Answers, type Context } from '../../context';
import { OWNER } from '../../world/accounts';
import { dateText } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { DAY } from '../../world/days';
import { perAccount } from '../../world/kept';
import { between, pick } from '../../world/random';
import { DONE, managing } from '../messaging/records';
import { pageOf } from '../page';

const PLUG = 'plug/DocumentEditor';

interface Letter {
  id: number;
  title: string;
  recipient: string;
  address: string;
  tel: string;
  object: string;
  content: string;
  at: number;
}

// prettier-ignore
const TEXTS = [
  ['Relance de paiement', 'Factures échues', 'Madame, Monsieur,\n\nSauf erreur de notre part, deux de vos factures restent impayées. Nous vous prions de bien vouloir les régler sous huit jours.\n\nVeuillez agréer nos salutations distinguées.'],
  ['Offre de service', 'Suivi de votre flotte', 'Madame, Monsieur,\n\nComme convenu lors de notre visite, veuillez trouver notre offre pour le suivi de vos véhicules: position, carburant et conduite.\n\nNous restons à votre disposition.'],
  ['Fleet report', 'Your fleet in the last quarter', 'Dear customer,\n\nPlease find our summary of the last quarter. Fuel use fell by 6 %, and no vehicle was without a position for more than a day.\n\nKind regards'],
  ['Avis de visite', 'Contrôle annuel des boîtiers', 'Madame, Monsieur,\n\nNos techniciens passeront contrôler les boîtiers de vos véhicules. Comptez vingt minutes par véhicule.\n\nCordialement'],
  ['Remerciements', 'Dix ans de confiance', 'Madame, Monsieur,\n\nVoilà dix ans que vous nous confiez votre flotte. Toute l’équipe vous remercie.\n\nCordialement'],
  ['Contract renewal', 'Renewal of your contract', 'Dear customer,\n\nYour contract ends next month. Without a word from you it goes on for another year under the same conditions.\n\nKind regards'],
] as const;

const lettersOf = perAccount((fleet): Letter[] => {
  const customers = customersOf(fleet);
  // Accounts other than OWNER get two letters, or none where there are no customers to take a
  // recipient from.
  const count = fleet.account.id === OWNER ? 64 : customers.length ? 2 : 0;
  return Array.from({ length: count }, (_, index) => {
    // Ids fall as letters get older: for account 3 with two letters, index 0 gets 302 and index 1
    // gets 301.
    const id = fleet.account.id * 100 + count - index;
    const [title, object, content] = pick(TEXTS, id, 431);
    const { name, address, city, phone } = pick(customers, id, 432);
    // The random part stays below one step, so the order by age holds: index 0 lies 1 to 4.5 days
    // before the world began, index 1 lies 6 to 9.5 days before.
    const at = fleet.world.began - Math.round((index + between(0.2, 0.9, id, 433)) * 5 * DAY);
    return { id, title, object, content, at, recipient: name, address: `${address}, ${city}`, tel: phone };
  });
});

const rowOf = ({ at, ...letter }: Letter) => ({ ...letter, tel: letter.tel || null, date: dateText(at) });

/** The newest first, which is the only order that is asked for. */
function list(context: Context) {
  // Without a query this is empty, and as every text includes the empty string, all letters are
  // found.
  const wanted = context.params.query?.trim().toLowerCase() ?? '';
  const found = lettersOf(context.fleet).filter(({ title, recipient, object }) =>
    `${title} ${recipient} ${object}`.toLowerCase().includes(wanted),
  );
  return pageOf(context, found.map(rowOf));
}

/**
 * Adds a letter, or overwrites the old one when it is given. A field that was not sent is stored
 * as empty text, so an update has to send all of them.
 */
function store({ fleet, params, world, now }: Context, old?: Letter) {
  const { title = '', recipient = '', address = '', tel = '', object = '', content = '' } = params;
  if (!title.trim()) return refused('_EMPTY_NAME_');
  const texts = { title: title.trim(), recipient, address, tel, object, content };
  // The id and the time of an old letter stay, and with them its place in the list. A new one goes
  // to the front, which keeps the newest first.
  if (old) Object.assign(old, texts);
  else lettersOf(fleet).unshift({ ...texts, id: world.nextId(), at: now });
  return DONE;
}

const onKnown = (work: (context: Context, letter: Letter) => unknown) =>
  managing((context) => {
    // A missing or unreadable id becomes NaN, which equals no id, and is refused as not found.
    const letter = lettersOf(context.fleet).find(({ id }) => id === Number(context.params.id));
    return letter ? work(context, letter) : refused('_NOT_FOUND_');
  });

export const letterAnswers: Answers = {
  [`${PLUG}/list`]: list,
  // An unknown id gives success with no rows here, where update and delete refuse it.
  [`${PLUG}/get`]: ({ fleet, params }) => ({
    success: true,
    rows: lettersOf(fleet)
      .filter(({ id }) => id === Number(params.id))
      .map(rowOf),
  }),
  [`${PLUG}/new`]: managing((context) => store(context)),
  [`${PLUG}/update`]: onKnown(store),
  [`${PLUG}/delete`]: onKnown(({ fleet }, letter) => {
    lettersOf(fleet).splice(lettersOf(fleet).indexOf(letter), 1);
    return DONE;
  }),
};
