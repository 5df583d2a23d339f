/** Mail that customers write to the company, over and over, and how the server would answer it. */
import { MINUTE } from '../../world/days';
import type { World } from '../../world/world';

/**
 * One exchange: the customer's mail, and the reply that is proposed for it as a draft.
 */
interface Letter {
  subject: string;
  body: string;
  answer: string;
}

/**
 * Letters that can be read at the very start, before any interval has passed.
 */
const WAITING_AT_FIRST = 3;
const EVERY = 15 * MINUTE;

/**
 * Gives a count, not an index: letters 0 up to this count minus 1 have arrived. Forty minutes
 * after `began`, 40 / 15 rounds down to 2, so 3 + 2 = 5 letters are there. A `now` before `began`
 * still gives 3, because the difference is held at 0.
 */
export const lettersUntil = ({ began }: World, now: number) =>
  WAITING_AT_FIRST + Math.max(0, Math.floor((now - began) / EVERY));

/**
 * Starts over when the texts run out: with five of them, letter 7 is 7 % 5 = 2, the invoice
 * received twice. The `!` holds for whole numbers from 0 up.
 */
export const letter = (number: number): Letter => LETTERS[number % LETTERS.length]!;

/**
 * The order matters: the seed takes its first drafts from letters 0, 1 and 2. Adding a text
 * changes the remainder, and so which text later numbers get. Standing below `letter` does no
 * harm, as the list is read only when `letter` is called.
 */
const LETTERS: readonly Letter[] = [
  {
    subject: 'Boîtier muet depuis hier soir',
    body:
      'Bonjour,\n\nUn de nos camions n’apparaît plus sur la carte depuis hier soir, alors qu’il roule. ' +
      'Pouvez-vous vérifier le boîtier ?\n\nMerci d’avance.',
    answer:
      'Bonjour,\n\nMerci pour votre message. Nous vérifions le boîtier à distance ce matin ; s’il reste muet, un technicien ' +
      'passera demain. Pouvez-vous nous dire où le camion stationne la nuit ?\n\nCordialement,',
  },
  {
    subject: 'Quotation for four more vans',
    body:
      'Hello,\n\nWe are buying four vans next month. Please send us a quotation for the trackers, with fuel probes for two ' +
      'of them.\n\nRegards',
    answer:
      'Hello,\n\nThank you for your request. You will have our quotation for four trackers and two fuel probes by tomorrow ' +
      'evening. Would an installation on your premises suit you?\n\nKind regards,',
  },
  {
    subject: 'Facture reçue deux fois',
    body: 'Bonjour,\n\nNous avons reçu deux fois la facture du mois dernier. Laquelle faut-il régler ?\n\nLa comptabilité',
    answer:
      'Bonjour,\n\nVeuillez nous excuser : seule la première facture est due, la seconde est annulée. Un avoir vous parvient ' +
      'aujourd’hui.\n\nCordialement,',
  },
  {
    subject: 'Alerts at night',
    body: 'Hello,\n\nOur guard gets no alert when a truck leaves the yard after 22:00. Could you look at the rule?\n\nThanks',
    answer:
      'Hello,\n\nWe have looked at the rule: it ended at 22:00. It now covers the whole night. Please tell us tomorrow whether ' +
      'your guard was alerted.\n\nKind regards,',
  },
  {
    subject: 'Changement de chauffeur',
    body: 'Bonjour,\n\nMerci d’enregistrer notre nouveau chauffeur sur le camion de livraison, à partir de lundi.\n\nBonne journée',
    answer:
      'Bonjour,\n\nC’est noté. Il nous manque son numéro de téléphone et une copie de son permis pour créer son badge.' +
      '\n\nCordialement,',
  },
];
