/*
 * Keeps the SMS templates of an account and answers the requests to list them, to name their
 * categories and to count a use. The templates are made up from two fixed ones and a written list,
 * then kept per account, so the usage counts grow in the kept objects and show up in the next
 * list.
 */
import type { Answers } from '../../context';
import { perAccount } from '../../world/kept';

interface Template {
  id: number;
  name: string;
  /**
   * May be empty. The list of categories then contains an empty one, but asking for that one
   * returns the templates of all categories, as an empty filter is no filter.
   */
  category: string;
  body: string;
  /** Counts may come as numbers or as digits. */
  usage_count: number | string;
  /**
   * True for the two that begin each account's list, false for those from the written list.
   */
  is_system: boolean;
}

/**
 * The order counts: ids follow it, and an account with ten vehicles or fewer gets just the first
 * two.
 */
const WRITTEN: readonly (readonly [name: string, category: string, uses: number | string, body: string])[] = [
  ['Service due', 'Maintenance', 42, 'Your vehicle is due for service this week. Please book it in at the workshop.'],
  [
    'Vidange à prévoir',
    'Maintenance',
    '17',
    'Bonjour, la vidange de votre véhicule est à prévoir cette semaine. Merci de passer à l’atelier avant vendredi 17h.',
  ],
  ['Call the office', 'Drivers', 128, 'Please call the office as soon as you have parked safely.'],
  [
    'Speed reminder',
    'Drivers',
    9,
    'You were above the speed limit several times today. Please keep to 60 km/h in town and 90 km/h on the main road: ' +
      'your safety and that of others comes first. Whoever drives with care all month gets the bonus.',
  ],
  ['Late delivery', 'Customers', 31, 'Your delivery is running about 30 minutes late. We are sorry for the wait.'],
  [
    'Delivery today',
    'Customers',
    77,
    'Your delivery arrives today between 14:00 and 16:00. Please have your ID ready.',
  ],
  ['Fuel card', 'Drivers', '', 'Your fuel card has been topped up.'],
  ['Office closed', '', 3, 'The office is closed on Monday. In an emergency call the night desk.'],
  ['Invoice due', 'Customers', 0, 'Your invoice of this month is due on the 30th. Thank you for your trust.'],
  ['New contract', 'Customers', 5, 'Your new contract is ready to be signed at our office.'],
];

/**
 * The fixed templates have ids 1 and 2, so the written ones start at 3: up to 12 for a larger
 * account, up to 4 for a small one.
 */
const templatesOf = perAccount(({ account }): Template[] => [
  {
    id: 1,
    name: 'Emergency',
    category: 'Safety',
    body: 'An alarm of your vehicle has been received. Reply OK if all is well; otherwise help is on its way.',
    usage_count: 12,
    is_system: true,
  },
  {
    id: 2,
    name: 'Confirmation code',
    category: '',
    body: 'Your code is [CODE]. It is good for ten minutes. Never pass it on.',
    usage_count: 640,
    is_system: true,
  },
  ...(account.vehicles > 10 ? WRITTEN : WRITTEN.slice(0, 2)).map(([name, category, usage_count, body], place) => ({
    id: place + 3,
    name,
    category,
    body,
    usage_count,
    is_system: false,
  })),
]);

/**
 * The categories come in the order in which they first appear among the templates, each of them
 * once.
 */
export const templateAnswers: Answers = {
  'plug/SmsTemplates/list': ({ fleet, params: { category } }) => ({
    rows: templatesOf(fleet).filter((template) => !category || template.category === category),
  }),
  'plug/SmsTemplates/categories': ({ fleet }) => ({
    rows: [...new Set(templatesOf(fleet).map(({ category }) => category))].map((category) => ({ category })),
  }),
  'plug/SmsTemplates/use': ({ fleet, params }) => {
    const template = templatesOf(fleet).find(({ id }) => id === Number(params.id));
    // The conversion has to come before the addition: '17' becomes 18, where adding to the text
    // would give '171'. An empty count is taken as 0 and becomes 1. From then on the count is a
    // number.
    if (template) template.usage_count = Number(template.usage_count) + 1;
    return template ? { success: true } : { success: false, message: 'This template no longer exists' };
  },
};
