/** Named sets of tracker settings, and whom they can be pushed to. */
import { fields, isOne, isSet, list, number, rows, text, texts, type Row } from '@/core/server/read';

import { namesOf, readTrackers, writeTrackers } from './requests';

/**
 * The task names below also decide how `writeTrackers` treats a write: whether it is marked
 * `once`, and which check its reply goes through. A new or renamed task has to be held against the
 * patterns there.
 */
const PLUG = 'DeviceSettingsProfiles';

export type DeviceType = ReturnType<typeof readType>;
/**
 * The exported type is derived from this reader, so a field added here appears in the type too. An
 * empty `config_format` is read as "keyvalue", the same value that `createProfile` sends when it
 * is given none.
 */
const readType = fields({
  code: text,
  name: text,
  description: text,
  /** How its settings are written; goes with a new profile. */
  config_format: (value) => text(value) || 'keyvalue',
  models: (value): readonly string[] => texts(value),
});

export type DeviceProfile = ReturnType<typeof readProfile>;
/**
 * Two kinds of flags meet here. `isSet` takes true or the number 1 but not the text "1", so
 * swapping it with `isOne` would change which profiles count as the platform's.
 */
const readProfile = fields({
  id: number,
  userid: number,
  name: text,
  description: text,
  dev_type: text,
  device_model: text,
  config_format: text,
  is_default: isOne,
  is_active: isOne,
  items_count: number,
  /** Of the platform: everybody sees it, nobody changes it. */
  is_global: isSet,
  is_own: isSet,
});

export type ProfileItem = ReturnType<typeof readItem>;
const readItem = fields({
  id: number,
  profile_id: number,
  /** A `CatalogSetting`'s. */
  settingid: text,
  settingvalue: text,
  category: text,
  description: text,
  sort_order: number,
  is_required: isOne,
});

export type ProfileVehicle = ReturnType<typeof readVehicle>;
/**
 * The row's `id` is handed on as `vindex`, which is why this reader wraps `readVehicleFields`
 * instead of being a plain `fields` call.
 */
const readVehicle = (row: Row) => ({ vindex: number(row.id), ...readVehicleFields(row) });
const readVehicleFields = fields({
  tag: text,
  /** The tracker's serial. */
  vehiculeid: text,
  devtype: text,
  listener: text,
  groupname: text,
  userid: number,
  cmpname: text,
});

export const listDeviceTypes = async () => rows(await readTrackers(PLUG, 'device_types')).map(readType);

/**
 * The keys are tried in this order for each record and the first that isn't empty wins, so {
 * model: '', name: 'C' } gives "C". Names that occur twice stay twice.
 */
export const listDeviceModels = async (dev_type = '') =>
  namesOf(await readTrackers(PLUG, 'device_models', { dev_type }), 'model', 'device_model', 'name');

export const listSettingCategories = async () => namesOf(await readTrackers(PLUG, 'categories'), 'category', 'name');

interface ProfileFilter {
  dev_type?: string;
  device_model?: string;
}

/**
 * Without a filter both texts go out empty. No limit is named, so the 10,000 of `readTrackers`
 * holds.
 */
export const listProfiles = async ({ dev_type = '', device_model = '' }: ProfileFilter = {}) =>
  rows(await readTrackers(PLUG, 'list', { dev_type, device_model, filter_userid: -1, include_global: 1 })).map(
    readProfile,
  );

/** Null when there is none of that id. */
export async function getProfile(id: number): Promise<(DeviceProfile & { items: ProfileItem[] }) | null> {
  const reply = await readTrackers(PLUG, 'get', { id });
  // The profile may come as the first of `rows` or as the reply itself. The default applies only
  // where `rows` gives nothing, and then only if the reply has an id; with neither, `row` stays
  // undefined and the result is null.
  const [row = reply.id ? reply : undefined] = rows(reply);
  return row ? { ...readProfile(row), items: rows(list(row.items)).map(readItem) } : null;
}

export interface ProfileEdit {
  name: string;
  description: string;
  is_default: boolean;
  is_active: boolean;
}

/**
 * Turns the switches into the 1 and 0 that `isOne` reads back. Creating and updating share it, so
 * a field added here goes out with both.
 */
const editFields = ({ name, description, is_default, is_active }: ProfileEdit) => ({
  name,
  description,
  is_default: is_default ? 1 : 0,
  is_active: is_active ? 1 : 0,
});

/**
 * Type, model and format are sent only on creation; `updateProfile` has no way to change them.
 */
interface NewProfile extends ProfileEdit {
  dev_type: string;
  device_model: string;
  config_format?: string;
}

/** Gives its id. */
export const createProfile = ({ dev_type, device_model, config_format, ...edit }: NewProfile) =>
  writeTrackers(PLUG, 'new', {
    dev_type,
    device_model,
    ...editFields(edit),
    config_format: config_format || 'keyvalue',
  });

/**
 * Sends all four fields each time, so the caller has to pass the unchanged ones as well. The same
 * values arriving twice do no harm, and the task counts as repeatable.
 */
export const updateProfile = (id: number, edit: ProfileEdit) =>
  writeTrackers(PLUG, 'update', { id, ...editFields(edit) });

/**
 * Marked `once`, as a second arrival would make a second copy. The result is the copy's id, or 0
 * if the reply names none.
 */
export const duplicateProfile = (id: number) => writeTrackers(PLUG, 'duplicate', { id });

export const deleteProfile = (id: number) => writeTrackers(PLUG, 'delete', { id });

/** Queues the profile's settings for the trackers, which get them at once. */
export const applyProfile = (profile_id: number, vehicles: readonly number[]) =>
  writeTrackers(PLUG, 'apply', { profile_id, vehicle_ids: vehicles.join(','), apply_now: 1 });

export const listProfileItems = async (profile_id: number) =>
  rows(await readTrackers(PLUG, 'items_list', { profile_id })).map(readItem);

type ItemEdit = Pick<ProfileItem, 'settingvalue' | 'category' | 'description'>;

/**
 * An empty category becomes "general" here, whereas `updateProfileItem` sends it as it is. The
 * `settingid` is given only now: a later edit can change the value, category and description, but
 * not which setting the item is for.
 */
export const addProfileItem = (
  profile_id: number,
  { settingid, settingvalue, category, description }: ItemEdit & { settingid: string },
) =>
  writeTrackers(PLUG, 'items_add', {
    profile_id,
    settingid,
    settingvalue,
    category: category || 'general',
    description,
    sort_order: 0,
    is_required: 0,
  });

export const updateProfileItem = (id: number, { settingvalue, category, description }: ItemEdit) =>
  // -1 leaves the setting where it stands in the list.
  writeTrackers(PLUG, 'items_update', { id, settingvalue, category, description, sort_order: -1 });

export const deleteProfileItem = (id: number) => writeTrackers(PLUG, 'items_delete', { id });

/**
 * The accounts go out joined by commas, [4, 9] as "4,9"; no accounts give an empty text.
 */
interface VehicleFilter {
  /** None for all accounts. */
  customers?: readonly number[];
  dev_type?: string;
  device_model?: string;
}

/** As many are listed at once. */
export const MOST_VEHICLES = 1000;

/** The vehicles whose tracker is of that type and model. */
export const listVehiclesForProfile = async ({
  customers = [],
  dev_type = '',
  device_model = '',
}: VehicleFilter = {}) =>
  rows(
    await readTrackers(PLUG, 'vehicles_for_profile', {
      customer_ids: customers.join(','),
      customer_id: -1,
      dev_type,
      device_model,
      limit: MOST_VEHICLES,
    }),
  ).map(readVehicle);
