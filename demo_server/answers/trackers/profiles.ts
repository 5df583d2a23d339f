/** Sets of tracker settings: whose they are, what is in them, and whom they are pushed to. */
import { refused, type Answers, type Context } from '../../context';
import { perWorld } from '../../world/kept';
import { administering } from '../messaging/records';
import { CATEGORIES } from './catalog';
import { DEVICE_TYPES, typeOf } from './device_types';
import { managedTrackers, nameOf, type Tracker } from './managed';
import { makeProfiles, type Profile, type ProfileItem } from './profile_seed';
import { changeSetup, type SetupRecord } from './vehicle_setup';

/**
 * Changes are made on this list itself, with `push` and `splice`, so they rest on getting the same
 * array back for the same world.
 */
const profilesOf = perWorld(makeProfiles);

const isOwn = ({ account }: Context, profile: Profile) => !profile.is_global && profile.userid === account.id;
/**
 * The platform's profiles and the account's own. Lookups by id go through here too, so a profile
 * of another account is answered like one that does not exist.
 */
const visible = (context: Context) =>
  profilesOf(context.world).filter((profile) => profile.is_global || isOwn(context, profile));

/**
 * The items are left out and only counted, which keeps the list short. The cast covers for the
 * missing `items`, which `isOwn` does not read.
 */
const rowOf = (context: Context, { items, ...profile }: Profile) => ({
  ...profile,
  is_own: isOwn(context, profile as Profile),
  items_count: items.length,
});

const done = (id: number) => ({ success: true, message: '_OK_', id });
const GONE = refused('This profile does not exist any more.');

/** For changes: everybody has the platform's profiles, and nobody changes them. */
const onOwn = (parameter: string, work: (context: Context, profile: Profile) => unknown) =>
  administering((context) => {
    // A missing parameter becomes NaN, which equals no id, and so ends in `GONE`.
    const profile = visible(context).find(({ id }) => id === Number(context.params[parameter]));
    if (!profile) return GONE;
    // Profiles of the platform are found first and refused here, so that the message can tell how
    // to get a copy that may be changed.
    return profile.is_global ? refused('Duplicate this profile to change it.') : work(context, profile);
  });

/**
 * The request names only the item, so its profile is searched for among the account's own. That is
 * why item ids must differ between profiles, and why items of the platform's profiles count as
 * gone.
 */
const onItem = (work: (context: Context, item: ProfileItem, profile: Profile) => unknown) =>
  administering((context) => {
    const ofId = ({ id }: ProfileItem) => id === Number(context.params.id);
    const profile = visible(context).find(({ is_global, items }) => !is_global && items.some(ofId));
    const item = profile?.items.find(ofId);
    return profile && item ? work(context, item, profile) : refused('This setting does not exist any more.');
  });

/**
 * Missing or "-1" means leave it as it is; "0" and "1" are taken as numbers. For a new profile
 * `create` passes the starting values as `before`: no default, but active.
 */
const flagOf = (sent: string | undefined, before: number) =>
  sent === undefined || sent === '-1' ? before : Number(sent);

/** There is one default for each model. */
function keepOneDefault(context: Context, chosen: Profile) {
  // Taking the mark away from a profile does not give it to another, so a model may be without a
  // default.
  if (!chosen.is_default) return;
  // Only the account's own profiles of that model lose the mark; the platform's default keeps its
  // own. The flag of `chosen` has to be set before this runs.
  for (const profile of visible(context))
    if (profile !== chosen && isOwn(context, profile) && profile.device_model === chosen.device_model)
      profile.is_default = 0;
}

function create(context: Context) {
  const { params, world, account } = context;
  const name = params.name?.trim();
  const type = typeOf(params.dev_type ?? '');
  if (!name) return refused('A name is required.');
  // The model must belong to the type that was sent: GPS with DV-4 is refused though both exist.
  if (!type || !(type.models as readonly string[]).includes(params.device_model ?? ''))
    return refused('There is no such device model.');
  const profile: Profile = {
    id: world.nextId(),
    userid: account.id,
    is_global: false,
    name,
    description: params.description ?? '',
    dev_type: type.code,
    device_model: params.device_model ?? '',
    config_format: type.config_format,
    is_default: flagOf(params.is_default, 0),
    is_active: flagOf(params.is_active, 1),
    items: [],
  };
  profilesOf(world).push(profile);
  keepOneDefault(context, profile);
  return done(profile.id);
}

/**
 * Type, model and format stay as they were made. A description that is not sent is emptied, while
 * flags that are not sent keep their value.
 */
function update(context: Context, profile: Profile) {
  const { params } = context;
  const name = params.name?.trim();
  if (!name) return refused('A name is required.');
  Object.assign(profile, {
    name,
    description: params.description ?? '',
    is_default: flagOf(params.is_default, profile.is_default),
    is_active: flagOf(params.is_active, profile.is_active),
  });
  keepOneDefault(context, profile);
  return done(profile.id);
}

/**
 * Searches all visible profiles instead of going through `onOwn`, since copying is the way to
 * change one of the platform's.
 */
function duplicate(context: Context) {
  const { params, world, account } = context;
  const profile = visible(context).find(({ id }) => id === Number(params.id));
  if (!profile) return GONE;
  // The spread alone would share the `items` array, and a change to the copy would show in the
  // source. Each item gets an id of its own because `onItem` searches by that alone. The copy is
  // no default, so the present one stays.
  const copy: Profile = {
    ...profile,
    id: world.nextId(),
    userid: account.id,
    is_global: false,
    is_default: 0,
    name: `${profile.name} (copy)`,
    items: profile.items.map((item) => ({ ...item, id: world.nextId() })),
  };
  profilesOf(world).push(copy);
  return done(copy.id);
}

function addItem({ params, world }: Context, profile: Profile) {
  const settingid = params.settingid?.trim();
  if (!settingid) return refused('A setting is required.');
  // One value for each setting; a second one would leave open which of them `apply` takes.
  if (profile.items.some((item) => item.settingid === settingid))
    return refused('This profile has that setting already.');
  const id = world.nextId();
  profile.items.push({
    id,
    settingid,
    settingvalue: params.settingvalue ?? '',
    description: params.description ?? '',
    category: params.category || 'general',
    sort_order: profile.items.length,
    is_required: 0,
  });
  return done(id);
}

/**
 * Asked both when vehicles are offered and when the profile is applied, so the two agree on which
 * ones are suitable.
 */
const fits = (
  { type, model, active }: Tracker,
  { dev_type, device_model }: Pick<Profile, 'dev_type' | 'device_model'>,
) => active && type === dev_type && model === device_model;

function vehiclesFor(context: Context) {
  const { customer_ids = '', dev_type = '', device_model = '', limit } = context.params;
  // "3,,5" gives 3 and 5. An empty list means no restriction, not no vehicles.
  const customers = customer_ids.split(',').filter(Boolean).map(Number);
  const rows = managedTrackers(context)
    .filter((tracker) => fits(tracker, { dev_type, device_model }))
    .filter(({ fleet }) => !customers.length || customers.includes(fleet.account.id))
    .sort((a, b) => a.fleet.account.id - b.fleet.account.id || (a.vehicle.tag < b.vehicle.tag ? -1 : 1))
    .map(({ fleet, vehicle, type }) => ({
      id: vehicle.vindex,
      tag: vehicle.tag,
      vehiculeid: vehicle.imei,
      devtype: type,
      listener: typeOf(type)?.listener ?? null,
      groupname: fleet.groups.find(({ id }) => id === vehicle.group)?.name ?? null,
      userid: fleet.account.id,
      cmpname: nameOf(fleet.account),
    }));
  // The total counts all that fit, even when the limit, 1000 if none is sent, cuts the rows.
  return { totalCount: rows.length, rows: rows.slice(0, Number(limit) || 1000) };
}

/** Those settings that a vehicle's own record has too, with how many of its units one of theirs makes. */
const IN_SETUP: Readonly<Record<string, readonly [field: string, share: number]>> = {
  TRK_MOVING: ['intervals', 0.1],
  TRK_PARKED: ['static_intervals', 1],
  TRK_DISTANCE: ['equi_distance', 1],
  ALR_SPEED: ['speed', 1],
};

/**
 * All or nothing: every check comes before the first `changeSetup`, so a refusal leaves all
 * vehicles untouched.
 */
function apply(context: Context) {
  const { params, now } = context;
  const profile = visible(context).find(({ id }) => id === Number(params.profile_id));
  if (!profile) return GONE;
  // A set, so that an id sent twice is not counted twice in the comparison of sizes below.
  const wanted = new Set((params.vehicle_ids ?? '').split(',').map(Number));
  const chosen = managedTrackers(context).filter(
    (tracker) => wanted.has(tracker.vehicle.vindex) && fits(tracker, profile),
  );
  // With three vehicles wanted and two that still fit, the whole request is refused.
  if (!chosen.length || chosen.length < wanted.size) return refused('Some vehicles have no such device any more.');
  const changes: SetupRecord = {};
  for (const { settingid, settingvalue } of profile.items) {
    // TRK_MOVING=60 becomes `intervals` 6, ALR_SPEED=90 stays 90. Settings without an entry in
    // `IN_SETUP` are passed over and change nothing in the vehicle's record.
    const [field, share] = IN_SETUP[settingid] ?? [];
    if (field && share) changes[field] = Number(settingvalue) * share;
  }
  // The empty list of channels leaves the camera mask alone.
  for (const tracker of chosen) changeSetup(tracker, changes, [], now);
  return done(profile.id);
}

/**
 * A table with a single entry, to be spread into `answers` under the full path.
 */
const named = (name: string, work: (context: Context) => unknown): Answers => ({
  [`plug/DeviceSettingsProfiles/${name}`]: work,
});

export const answers: Answers = {
  ...named('device_types', () => ({
    rows: DEVICE_TYPES.map(({ code, name, description, config_format, models }) => ({
      code,
      name,
      description,
      config_format,
      models,
    })),
  })),
  ...named('device_models', ({ params }) => ({
    rows: DEVICE_TYPES.filter(({ code }) => !params.dev_type || code === params.dev_type).flatMap(
      ({ models }) => models,
    ),
  })),
  ...named('categories', () => ({ rows: CATEGORIES })),
  ...named('list', (context) => ({
    rows: visible(context)
      .filter(({ dev_type }) => !context.params.dev_type || dev_type === context.params.dev_type)
      .filter(({ device_model }) => !context.params.device_model || device_model === context.params.device_model)
      .map((profile) => rowOf(context, profile)),
  })),
  ...named('get', (context) => {
    // The items go in after `rowOf` took them out, so this row has both the items and their count.
    const profile = visible(context).find(({ id }) => id === Number(context.params.id));
    return { rows: profile ? [{ ...rowOf(context, profile), items: profile.items }] : [] };
  }),
  ...named('new', administering(create)),
  ...named('update', onOwn('id', update)),
  ...named('duplicate', administering(duplicate)),
  ...named(
    'delete',
    onOwn('id', ({ world }, profile) => {
      // Must work on the stored list, as `visible` returns a filtered copy; removing from that
      // would have no lasting effect.
      profilesOf(world).splice(profilesOf(world).indexOf(profile), 1);
      return done(profile.id);
    }),
  ),
  ...named('items_list', (context) => ({
    rows: visible(context).find(({ id }) => id === Number(context.params.profile_id))?.items ?? [],
  })),
  ...named('items_add', onOwn('profile_id', addItem)),
  ...named(
    'items_update',
    onItem(({ params }, item) => {
      // Replaces all three texts, so one that is not sent becomes empty. The setting itself cannot
      // be exchanged.
      const { settingvalue = '', category = '', description = '' } = params;
      Object.assign(item, { settingvalue, category, description });
      return done(item.id);
    }),
  ),
  ...named(
    'items_delete',
    onItem((_, item, profile) => {
      profile.items.splice(profile.items.indexOf(item), 1);
      return done(item.id);
    }),
  ),
  ...named('vehicles_for_profile', vehiclesFor),
  ...named('apply', administering(apply)),
};
