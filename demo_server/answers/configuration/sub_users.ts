/*
 * Administers the sub-users of an account: a paged list, creation, change and removal. Create and
 * update share one routine that validates the whole form before it writes anything, so a refusal
 * changes nothing. Every task goes through the managing wrapper, and ids are looked up among the
 * sub-users of the asking account alone.
 */
import { refused, type Answers, type Context } from '../../context';
import { findUser } from '../../sessions';
import type { SubUser } from '../../world/accounts';
import { dayText, readDate } from '../../world/clock';
import { DONE, managing } from '../messaging/records';
import { pageOf } from '../page';

const FORM = 'frm/SubUsers';

/**
 * Renames the fields to those of the form. The password is not among them.
 */
const rowOf = ({ id, user, name, email, phone, level, active, until, vgroups, more }: SubUser) => ({
  id,
  user,
  fullname: name,
  email,
  phoneno: phone,
  level,
  active: active ? 1 : 0,
  is_expire: until ? 1 : 0,
  expire: until,
  vgroups,
  ...more,
});

function store({ params, account, world }: Context, old?: SubUser) {
  const user = params.user?.trim();
  const name = params.fullname?.trim();
  // An empty or missing xkey keeps the present password on update; a new sub-user without one is
  // refused below.
  const password = params.xkey || old?.password;
  if (!user || !name) return refused('_EMPTY_NAME_');
  if (!password) return refused('_EMPTY_PASSWORD_');
  const holder = findUser(world, user);
  // The login may already exist only where its holder is the very sub-user being changed.
  if (holder && (!old || holder.user !== old)) return refused('_REC_EXISTS_');
  const until = params.is_expire === '1' ? dayText(readDate(params.expire)) : '';
  // Relies on an unreadable date showing up as NaN in the day's text.
  if (until.includes('NaN')) return refused('_WRONG_DATE_');
  // A field that is not sent stays as it is.
  const { lang = 'fr', dgroups = '', tgroups = '', plugins = '' } = { ...old?.more, ...params };
  // The level is held between 0 and 3: 7 becomes 3, and text becomes 0. Email and phone are
  // emptied when not sent, unlike vgroups.
  const stored: SubUser = {
    id: old?.id ?? world.nextId(),
    user,
    name,
    password,
    until,
    level: Math.min(3, Math.max(0, Number(params.level) || 0)),
    vgroups: params.vgroups ?? old?.vgroups ?? '',
    email: params.email ?? '',
    phone: params.phoneno ?? '',
    active: params.active === '1',
    more: { lang, dgroups, tgroups, plugins },
  };
  if (old) Object.assign(old, stored);
  else account.subUsers.push(stored);
  return DONE;
}

const onKnown = (work: (context: Context, user: SubUser) => unknown) =>
  managing((context) => {
    const user = context.account.subUsers.find(({ id }) => id === Number(context.params.id));
    return user ? work(context, user) : refused('_NOT_FOUND_');
  });

export const subUserAnswers: Answers = {
  [`${FORM}/list`]: managing((context) => {
    const { account, params } = context;
    const wanted = (params.query ?? '').trim().toLowerCase();
    const found = account.subUsers.filter(({ user, name }) => `${user} ${name}`.toLowerCase().includes(wanted));
    return pageOf(
      context,
      found.map(rowOf).sort((a, b) => a.fullname.localeCompare(b.fullname)),
    );
  }),
  [`${FORM}/new`]: managing((context) => store(context)),
  [`${FORM}/update`]: onKnown(store),
  [`${FORM}/delete`]: onKnown(({ account, user }, removed) => {
    // Both sides are the same object when the signed-in sub-user picks himself.
    if (removed === user) return refused('You cannot delete yourself');
    account.subUsers.splice(account.subUsers.indexOf(removed), 1);
    return DONE;
  }),
};
