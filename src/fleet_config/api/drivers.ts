import { config } from '@/config';
import { askOnce } from '@/core/server/ask';
import { askForm, postForm } from '@/core/server/form_calls';
import { upload, type FormFile } from '@/core/server/files';
import { fields, integer, isOne, record, rows, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';
import { findInPages, readPages } from '@/core/state/pages';
import { encodeText } from '@/core/text/encode';
import { groupCalls } from '@/fleet/api/item_groups';

export type Driver = ReturnType<typeof readDriver>;
const readDriver = fields({
  /** 0 for a driver who is not stored yet. */
  id: integer,
  drivername: text,
  /** His group, 0 for none, and its name. */
  gid: integer,
  gname: text,
  /** For `driverPhotoUrl`. */
  pic: text,
  mobilephone: text,
  /** The number of his driving licence. */
  licenceid: text,
  /** A `LicenceType` code. */
  category: text,
  /** When the licence was issued and when it ends, "YYYY-MM-DD". */
  delivery: text,
  expiration: text,
  badgenum: text,
  matricule: text,
  address: text,
  email: text,
  infos: text,
});

/** What can be changed of him. */
export type DriverForm = Omit<Driver, 'gname' | 'pic'>;

export type DriverGroup = ReturnType<typeof readGroup>;
const readGroup = fields({
  id: integer,
  name: text,
  /** Number of drivers. */
  total: integer,
});

export interface LicenceType {
  code: string;
  name: string;
}

const FORM = 'DriversSettings';

export interface DriverSearch {
  /** 0 for every group. */
  groupid?: number;
  query?: string;
  start?: number;
  limit?: number;
}

export async function listDrivers({ groupid = 0, query = '', start = 0, limit = 1000 }: DriverSearch = {}) {
  const sorted = { sort: 'drivername', dir: 'ASC' };
  const search = { groupid, query, start, limit, ...sorted };
  const reply = await askForm(FORM, { select: 'groups', task: 'itemslist', ...search });
  const found = rows(reply).map(readListedDriver);
  const { totalCount, total } = record(reply);
  return { rows: found, total: integer(totalCount ?? total, found.length < limit ? found.length : undefined) };
}

/** Lists are searched and counted on the phone, and so read whole. */
export const DRIVER_PAGES = { size: 2000, keyOf: ({ id }: Driver) => id, whole: true };

/** Every driver, however many there are. */
export const listAllDrivers = () => readPages(listDrivers, DRIVER_PAGES);

/** A driver as he is now. His name finds him soon in a large account; he may have got another one since. */
export async function findDriver({ id, drivername }: Driver): Promise<Driver | undefined> {
  const isHe = (driver: Driver) => driver.id === id;
  const { rows: named } = await listDrivers({ query: drivername, limit: DRIVER_PAGES.size });
  return named.find(isHe) ?? findInPages(listDrivers, DRIVER_PAGES, isHe);
}

/** Some lists have other names for his id and his name. */
const readListedDriver = (row: Row) =>
  readDriver({ ...row, id: row.id ?? row.oid, drivername: row.drivername ?? row.name });

export async function listLicenceTypes(): Promise<LicenceType[]> {
  return rows(await askForm(FORM, { select: 'items', task: 'lic' })).map((row) => {
    const code = text(row.code);
    return { code, name: text(row.descript) || text(row.name) || code };
  });
}

/** As the phone's picker gives it. */
export type DriverPhoto = Pick<FormFile, 'uri'> & { [Part in 'name' | 'type']?: string | null };

export async function saveDriver(driver: DriverForm, photo?: DriverPhoto): Promise<void> {
  const fields = {
    task: driver.id ? 'update' : 'new',
    select: 'items',
    store_family: 'drivers',
    brenokFields: 'false',
    oid: driver.id || '',
    drivername: driver.drivername,
    gid: driver.gid,
    licenceid: driver.licenceid,
    category: driver.category,
    delivery: driver.delivery,
    expiration: driver.expiration,
    badgenum: driver.badgenum.replace(/\s/g, ''),
    mobilephone: driver.mobilephone,
    address: driver.address,
    email: driver.email,
    infos: driver.infos,
    matricule: driver.matricule,
  };
  if (!photo) return postForm(FORM, fields);
  const file = { uri: photo.uri, name: photo.name || 'driver.jpg', type: photo.type || 'image/jpeg' };
  carriedOut((await upload({ frm: FORM }, { ...fields, photo: file })).data);
}

export const deleteDriver = (id: number) =>
  postForm(FORM, { select: 'items', task: 'delete', id, store_family: 'drivers' });

const groups = groupCalls(FORM);

export async function listDriverGroups(): Promise<DriverGroup[]> {
  return rows(await askForm(FORM, { select: 'groups', task: 'groupslist' })).map(readGroup);
}

/** A taken name is refused with a mark that holds "EXISTS", a group that still has drivers with "NOT_EMPTY". */
export const createDriverGroup = groups.create;
/** Takes the id, the present name and the new one. */
export const renameDriverGroup = groups.rename;
export const deleteDriverGroup = groups.remove;

/** Whether badges have changed since the trackers last learned them. */
export async function checkBadgesDirty(): Promise<boolean> {
  return isOne(record(await askForm(FORM, { select: 'checkdirty' })).data);
}

/** Sends the badges to the trackers, and gives the number of vehicles that are to get them. */
export async function syncBadges(): Promise<number> {
  return integer(record(accepted(await askOnce({ frm: FORM, select: 'syncbadges' }))).data);
}

export function driverPhotoUrl(pic?: string): string | undefined {
  const path = (pic ?? '').split('/').filter((part) => part && part !== '.' && part !== '..');
  return path.length ? `${config.mainServer}/static/users/photos/${path.map(encodeText).join('/')}` : undefined;
}
