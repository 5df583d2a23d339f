/** Named sets of tracker settings, and whom they can be pushed to. */
import { list, number, rows, text, type Row } from '@/core/server/read';

import { namesOf, readTrackers, writeTrackers } from './requests';

const PLUG = 'DeviceSettingsProfiles';

export interface DeviceType {
  code: string;
  name: string;
  description: string;
  /** How its settings are written; goes with a new profile. */
  config_format: string;
  models: readonly string[];
}

export interface DeviceProfile {
  id: number;
  userid: number;
  name: string;
  description: string;
  dev_type: string;
  device_model: string;
  config_format: string;
  is_default: boolean;
  is_active: boolean;
  items_count: number;
  /** Of the platform: everybody sees it, nobody changes it. */
  is_global: boolean;
  is_own: boolean;
}

export interface ProfileItem {
  id: number;
  profile_id: number;
  /** A `CatalogSetting`'s. */
  settingid: string;
  settingvalue: string;
  category: string;
  description: string;
  sort_order: number;
  is_required: boolean;
}

export interface ProfileVehicle {
  vindex: number;
  tag: string;
  /** The tracker's serial. */
  vehiculeid: string;
  devtype: string;
  listener: string;
  groupname: string;
  userid: number;
  cmpname: string;
}

export const listDeviceTypes = async () =>
  rows(await readTrackers(PLUG, 'device_types')).map((row): DeviceType => ({
    code: text(row.code),
    name: text(row.name),
    description: text(row.description),
    config_format: text(row.config_format) || 'keyvalue',
    models: list(row.models).map((model) => text(model)),
  }));

export const listDeviceModels = async (dev_type = '') =>
  namesOf(await readTrackers(PLUG, 'device_models', { dev_type }), 'model', 'device_model', 'name');

export const listSettingCategories = async () => namesOf(await readTrackers(PLUG, 'categories'), 'category', 'name');

interface ProfileFilter {
  dev_type?: string;
  device_model?: string;
}

export const listProfiles = async ({ dev_type = '', device_model = '' }: ProfileFilter = {}) =>
  rows(await readTrackers(PLUG, 'list', { dev_type, device_model, filter_userid: -1, include_global: 1 })).map(
    readProfile,
  );

/** Null when there is none of that id. */
export async function getProfile(id: number): Promise<(DeviceProfile & { items: ProfileItem[] }) | null> {
  const reply = await readTrackers(PLUG, 'get', { id });
  const [row = reply.id ? reply : undefined] = rows(reply);
  return row ? { ...readProfile(row), items: rows(list(row.items)).map(readItem) } : null;
}

export interface ProfileEdit {
  name: string;
  description: string;
  is_default: boolean;
  is_active: boolean;
}

const editFields = ({ name, description, is_default, is_active }: ProfileEdit) => ({
  name,
  description,
  is_default: is_default ? 1 : 0,
  is_active: is_active ? 1 : 0,
});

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

export const updateProfile = (id: number, edit: ProfileEdit) =>
  writeTrackers(PLUG, 'update', { id, ...editFields(edit) });

export const duplicateProfile = (id: number) => writeTrackers(PLUG, 'duplicate', { id });

export const deleteProfile = (id: number) => writeTrackers(PLUG, 'delete', { id });

/** Queues the profile's settings for the trackers, which get them at once. */
export const applyProfile = (profile_id: number, vehicles: readonly number[]) =>
  writeTrackers(PLUG, 'apply', { profile_id, vehicle_ids: vehicles.join(','), apply_now: 1 });

export const listProfileItems = async (profile_id: number) =>
  rows(await readTrackers(PLUG, 'items_list', { profile_id })).map(readItem);

type ItemEdit = Pick<ProfileItem, 'settingvalue' | 'category' | 'description'>;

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
  ).map((row): ProfileVehicle => ({
    vindex: number(row.id),
    tag: text(row.tag),
    vehiculeid: text(row.vehiculeid),
    devtype: text(row.devtype),
    listener: text(row.listener),
    groupname: text(row.groupname),
    userid: number(row.userid),
    cmpname: text(row.cmpname),
  }));

const readProfile = (row: Row): DeviceProfile => ({
  id: number(row.id),
  userid: number(row.userid),
  name: text(row.name),
  description: text(row.description),
  dev_type: text(row.dev_type),
  device_model: text(row.device_model),
  config_format: text(row.config_format),
  is_default: number(row.is_default) === 1,
  is_active: number(row.is_active) === 1,
  items_count: number(row.items_count),
  is_global: isSet(row.is_global),
  is_own: isSet(row.is_own),
});

/** The text "1" stands for something else here. */
const isSet = (value: unknown) => value === true || value === 1;

const readItem = (row: Row): ProfileItem => ({
  id: number(row.id),
  profile_id: number(row.profile_id),
  settingid: text(row.settingid),
  settingvalue: text(row.settingvalue),
  category: text(row.category),
  description: text(row.description),
  sort_order: number(row.sort_order),
  is_required: number(row.is_required) === 1,
});
