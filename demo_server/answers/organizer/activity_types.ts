/*
 * Lists and edits the kinds of activity an account can record, each with a category and an amount.
 * Creating and updating share one function that validates everything before it touches the list,
 * and the id tells the two apart. Deletion consults the account's activities first, so that none
 * is left pointing at a missing type.
 */
import { refused, type Answers, type Context } from '../../context';
import { DONE } from '../messaging/records';
import { activitiesOf, typesOf } from './activities';
import { administering } from './rights';

const PLUG = 'plug/ActivitiesTypes';

const list = ({ fleet }: Context) => ({ success: true, rows: typesOf(fleet) });

function store({ fleet, params, world }: Context, id?: number) {
  const types = typesOf(fleet);
  const typename = params.typename?.trim() ?? '';
  const [category, amount] = [Number(params.category), Number(params.amount || 0)];
  if (!typename) return refused('_EMPTY_NAME_');
  if (!Number.isInteger(category) || category < 1 || category > 6) return refused('Unknown classification.');
  if (!Number.isFinite(amount)) return refused('The amount is not a number.');
  // Names are compared without regard to case. The type's own id is skipped so that it can keep
  // its name on update; a new type has no id and is compared with them all.
  if (types.some((type) => type.id !== id && type.typename.toLowerCase() === typename.toLowerCase()))
    return refused('_REC_EXISTS_');
  const known = types.find((type) => type.id === id);
  if (known) Object.assign(known, { typename, category, amount });
  else types.push({ id: world.nextId(), typename, category, amount });
  return DONE;
}

export const activityTypeAnswers: Answers = {
  [`${PLUG}/list`]: list,
  [`${PLUG}/new`]: administering((context) => store(context)),
  [`${PLUG}/update`]: administering((context) => {
    const id = Number(context.params.id);
    return typesOf(context.fleet).some((type) => type.id === id) ? store(context, id) : refused('_NOT_FOUND_');
  }),
  // Answers with the types that remain: one that an activity uses is still among them.
  [`${PLUG}/delete`]: administering((context) => {
    const types = typesOf(context.fleet);
    const at = types.findIndex(({ id }) => id === Number(context.params.id));
    // An unknown id gives `at` = -1 and an undefined type, so nothing is removed and the full list
    // is returned.
    const isUsed = activitiesOf(context.fleet).some(({ type }) => type === types[at]?.id);
    if (at >= 0 && !isUsed) types.splice(at, 1);
    return list(context);
  }),
};
