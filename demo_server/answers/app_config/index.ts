/** The settings of the platform's services: its staff reads them, the operator's main user changes them. */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { perWorld } from '../../world/kept';
import { DONE, switched } from '../messaging/records';
import { pageOf } from '../page';
import { makeDefaults, makeSettings, type Setting } from './seed';

const settingsOf = perWorld(makeSettings);

/**
 * Wraps an answer so that it runs only for the operator's account or a partner, and gives NO_RIGHT
 * otherwise. The answer receives the kept array itself, which is how store, remove and seed change
 * it in place.
 */
const reading = (answer: (context: Context, settings: Setting[]) => unknown) => (context: Context) => {
  const { account, world } = context;
  return account.id === OPERATOR || account.partner ? answer(context, settingsOf(world)) : NO_RIGHT;
};
/**
 * Narrows reading further: a partner passes the outer test but fails this one, and so does the
 * operator's account when the context carries a user.
 */
const changing = (answer: (context: Context, settings: Setting[]) => unknown) =>
  reading((context, settings) =>
    context.account.id === OPERATOR && !context.user ? answer(context, settings) : NO_RIGHT,
  );

/**
 * Sorts a copy and leaves the kept array as it is. Settings with the same sort_order follow their
 * keys, so the result does not depend on when they were added.
 */
const inOrder = (settings: readonly Setting[]) =>
  settings.toSorted((a, b) => a.sort_order - b.sort_order || (a.config_key < b.config_key ? -1 : 1));

/** As the database gives it. */
const rowOf = (setting: Setting) => ({ ...setting, sort_order: String(setting.sort_order) });

function list(context: Context, settings: readonly Setting[]) {
  const { params } = context;
  // Every text contains the empty string, so without a query this condition lets all settings
  // through.
  const wanted = (params.query ?? '').toLowerCase();
  const found = inOrder(settings).filter(
    ({ category, config_key, config_value, description }) =>
      (!params.category || category === params.category) &&
      [config_key, config_value, description].some((text) => text.toLowerCase().includes(wanted)),
  );
  return pageOf(context, found.map(rowOf));
}

const SHAPES: Readonly<Record<string, (value: string) => boolean>> = {
  // Takes -15 but neither 1.5 nor +3.
  integer: (value) => /^-?\d+$/.test(value),
  // Takes 12.5 and 1e3, while 12,5 becomes NaN and fails.
  number: (value) => Number.isFinite(Number(value)),
  ip: (value) => /^\d{1,3}(\.\d{1,3}){3}$/.test(value),
  json(value) {
    try {
      JSON.parse(value);
      return true;
    } catch {
      return false;
    }
  },
};

function store({ params }: Context, settings: Setting[]) {
  const { config_key = '', config_value = '', description = '', category = '', data_type = '' } = params;
  if (!/^[\w.-]+$/.test(config_key)) return refused('_BAD_KEY_');
  // Only an outright false refuses. A type without an entry in SHAPES, such as url, gives
  // undefined and passes, and an empty value is not tested, so a setting can be left blank.
  if (config_value && SHAPES[data_type]?.(config_value) === false)
    return refused(`The service cannot read "${config_value.slice(0, 40)}" as ${data_type}.`);
  const setting: Setting = {
    config_key,
    config_value,
    description,
    category: category || 'general',
    data_type: data_type || 'string',
    editable: switched(params.editable),
    sort_order: Number(params.sort_order) || 0,
  };
  // The key alone decides between overwriting and adding, which lets save and import share this
  // function.
  const known = settings.find((one) => one.config_key === config_key);
  if (known) Object.assign(known, setting);
  else settings.push(setting);
  return DONE;
}

function remove({ params }: Context, settings: Setting[]) {
  // An unknown key gives -1, and settings[-1] is undefined, which the first refusal below catches.
  const position = settings.findIndex(({ config_key }) => config_key === params.config_key);
  const setting = settings[position];
  if (!setting) return refused('This setting does not exist any more.');
  if (!setting.editable) return refused('This setting is locked.');
  settings.splice(position, 1);
  return DONE;
}

function seed(_: Context, settings: Setting[]) {
  // Only keys that are absent are added, so changed values survive and deleted defaults return. On
  // untouched settings the four of LATER are inserted, and a second call inserts 0.
  const keys = new Set(settings.map(({ config_key }) => config_key));
  const missing = makeDefaults().filter(({ config_key }) => !keys.has(config_key));
  settings.push(...missing);
  return { success: true, msg: '_OK_', inserted: missing.length };
}

const named = (name: string) => `plug/AppConfig/${name}`;

export const answers: Answers = {
  [named('list')]: reading(list),
  [named('get')]: reading(({ params }, settings) => ({
    success: true,
    rows: settings.filter(({ config_key }) => config_key === params.config_key).map(rowOf),
  })),
  [named('categories')]: reading((_, settings) => ({
    success: true,
    rows: [...new Set(inOrder(settings).map(({ category }) => category))].map((category) => ({ category })),
  })),
  [named('export')]: reading((_, settings) => ({ success: true, rows: inOrder(settings).map(rowOf) })),
  [named('save')]: changing(store),
  [named('import')]: changing(store),
  [named('delete')]: changing(remove),
  [named('seed')]: changing(seed),
};
