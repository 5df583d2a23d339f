/*
 * Answers the list, new, update and delete requests for the scripts that the accounts of a world
 * share. The three changes pass through administering, and update and delete also through onKnown,
 * which finds the script by its id first. New and update both end in store, which makes its checks
 * before it alters the kept array in place.
 */
import { refused, type Answers, type Context } from '../../context';
import type { World } from '../../world/world';
import { administering } from '../customer_accounts/customers';
import { DONE } from '../messaging/records';
import { cardsOf } from './cards';
import { readFields, scriptBy, scriptsOf, type Script } from './scripts';

function store(context: Context, old?: Script) {
  const { params, world } = context;
  const all = scriptsOf(world);
  const script_name = params.script_name?.trim();
  if (!script_name) return refused('_EMPTY_NAME_');
  const isIts = (other: Script) => other.script_name.toLowerCase() === script_name.toLowerCase();
  // The edited script is skipped, so it may keep its name or change only the case.
  if (all.some((other) => other !== old && isIts(other))) return refused('_REC_EXISTS_');
  const fields = { ...readFields(params), script_name };
  // A carrier has one default: the last that was made it.
  for (const other of fields.default_network_script ? all : [])
    if (other.carrier_code === fields.carrier_code) other.default_network_script = 0;
  // Has to follow the loop, which clears the edited script too: a default saved again goes from 1
  // to 0 and back to 1 here. Its id stays, as the fields hold none.
  if (old) Object.assign(old, fields);
  else all.push({ ...fields, id: world.nextId() });
  return DONE;
}

const onKnown = (work: (context: Context, script: Script) => unknown) =>
  administering((context) => {
    // A missing id becomes NaN, which equals no id and so ends in the refusal.
    const script = scriptBy(context.world, Number(context.params.id));
    return script ? work(context, script) : refused('_NOT_FOUND_');
  });

/**
 * Scripts belong to no single account, so the cards of every account are searched.
 */
const isUsed = (world: World, { id }: Script) =>
  world.accounts.some((account) => [...cardsOf(world.fleet(account)).values()].some(({ script }) => script === id));

export const scriptAnswers: Answers = {
  'plug/ScriptsEdit/list': ({ world }) => {
    // As the database gives amounts.
    const rows = scriptsOf(world).map((script) => ({ ...script, amount: script.amount.toFixed(2) }));
    return { success: true, totalCount: rows.length, rows };
  },
  'plug/ScriptsEdit/new': administering((context) => store(context)),
  'plug/ScriptsEdit/update': onKnown(store),
  'plug/ScriptsEdit/delete': onKnown(({ world }, script) => {
    if (isUsed(world, script)) return refused('_REC_IN_USE_');
    scriptsOf(world).splice(scriptsOf(world).indexOf(script), 1);
    return DONE;
  }),
};
