/*
 * Keeps the drivers of a fleet: lists them, adds, changes and deletes them, and tracks whether
 * their badges must be sent to the trackers. New and changed drivers both pass through store,
 * which makes all its checks before it touches anything. The group requests come from groupAnswers
 * and are merged with the handlers written here. A changed badge raises a flag for the fleet,
 * which checkdirty reads and syncbadges lowers.
 */
import { merge, NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { keepPhoto } from '../../world/driver_photos';
import { LICENCES, papersOf } from '../../world/driver_papers';
import type { Driver } from '../../world/fleet_types';
import { perAccount } from '../../world/kept';
import { handOver } from '../../world/records';
import { groupAnswers } from '../groups';
import { DONE, managing } from '../messaging/records';

const FORM = 'frm/DriversSettings';

/** Whether badges have changed since the trackers last learned them. */
const badgesOf = perAccount(() => ({ changed: false }));

function list({ fleet, params }: Context) {
  const { groupid, query = '', start, limit } = params;
  const wanted = query.trim().toLowerCase();
  // Group 0, or none, means all groups, and an empty query matches every name.
  const found = [...fleet.drivers.values()]
    .filter(({ group, name }) => (!Number(groupid) || group === Number(groupid)) && name.toLowerCase().includes(wanted))
    .sort((a, b) => collator.compare(a.name, b.name));
  const first = Number(start) || 0;
  const groups = new Map(fleet.driverGroups.map(({ id, name }) => [id, name]));
  // Without a limit the page runs to the end of the list. totalCount is taken before paging, so it
  // covers all matches.
  const rows = found.slice(first, first + (Number(limit) || found.length)).map((driver) => {
    const papers = papersOf(fleet, driver);
    return {
      id: driver.id,
      drivername: driver.name,
      gid: driver.group,
      gname: groups.get(driver.group) ?? '',
      pic: papers.photo,
      mobilephone: driver.phone,
      licenceid: papers.licence,
      category: papers.category || '',
      delivery: papers.issued,
      expiration: papers.expires,
      badgenum: papers.badge,
      matricule: papers.staffNumber,
      address: papers.address,
      email: papers.email,
      infos: papers.notes,
    };
  });
  return { success: true, totalCount: found.length, rows };
}

const collator = new Intl.Collator('fr');

/**
 * With old given this is an update, without it a new driver. The form replaces the whole record: a
 * field left out becomes empty, except for the photo.
 */
function store(context: Context, old?: Driver) {
  const { params, fleet, world, files } = context;
  const name = params.drivername?.trim();
  if (!name) return refused('_EMPTY_NAME_');
  // The driver being changed is left out, so that keeping one's own name or badge is no clash.
  const others = [...fleet.drivers.values()].filter((driver) => driver !== old);
  // A large fleet has people of the same name; nobody else is to get it by a slip.
  if (name !== old?.name && others.some((driver) => driver.name.toLowerCase() === name.toLowerCase()))
    return refused('_REC_EXISTS_');
  const badge = params.badgenum ?? '';
  // An empty badge is not compared, since many drivers may have none.
  const holder = badge && others.find((driver) => papersOf(fleet, driver).badge === badge);
  if (holder) return refused(`Badge ${badge} belongs to ${holder.name}`);
  const { photo } = files;
  if (photo && !photo.type.startsWith('image/')) return refused('This file is no picture');
  // Read before Object.assign replaces the papers below; both the badge comparison and the kept
  // photo need the old values.
  const before = old && papersOf(fleet, old);
  // Stands after the last refusal, so a rejected form leaves the flag alone. Saving with the same
  // badge does not raise it either.
  if (badge !== (before?.badge ?? '')) badgesOf(fleet).changed = true;
  // An unknown group becomes 0, and an update keeps its id. Without a new picture, the earlier one
  // stays.
  const driver: Driver = {
    id: old?.id ?? world.nextId(),
    name,
    phone: params.mobilephone ?? '',
    group: fleet.driverGroups.find(({ id }) => id === Number(params.gid))?.id ?? 0,
    papers: {
      email: params.email ?? '',
      address: params.address ?? '',
      licence: params.licenceid ?? '',
      category: Number(params.category) || 0,
      issued: params.delivery ?? '',
      expires: params.expiration ?? '',
      badge,
      staffNumber: params.matricule ?? '',
      notes: params.infos ?? '',
      photo: photo ? keepPhoto(world, photo) : (before?.photo ?? ''),
    },
  };
  // Changes the existing object rather than putting a new one in the map, so whoever holds the
  // driver sees the new data.
  if (old) Object.assign(old, driver);
  else fleet.drivers.set(driver.id, driver);
  return { ...DONE, id: driver.id };
}

/**
 * The id may come as oid or id, with oid first; an unreadable one becomes NaN and finds nobody.
 */
const known = ({ fleet, params }: Context) => fleet.drivers.get(Number(params.oid ?? params.id));

export const driverAnswers: Answers = merge(
  groupAnswers(FORM, {
    // Groups are handed over as the fleet's own array, drivers as a fresh copy of the map's
    // values.
    groups: ({ fleet }) => fleet.driverGroups,
    items: ({ fleet }) => [...fleet.drivers.values()],
    marks: ['_GRP_EXISTS_', '_NOT_EMPTY_'],
  }),
  {
    [`${FORM}/groups/itemslist`]: list,
    [`${FORM}/groups/groupslist`]: ({ fleet }) => {
      const drivers = [...fleet.drivers.values()];
      // Groups without drivers stay in the list with a total of 0.
      const rows = fleet.driverGroups.map(({ id, name }) => {
        return { id, name, total: drivers.filter(({ group }) => group === id).length };
      });
      return { success: true, rows };
    },
    [`${FORM}/items/lic`]: () => ({
      success: true,
      rows: LICENCES.map(({ code, name }) => ({ code, descript: name })),
    }),
    [`${FORM}/items/new`]: managing((context) => store(context)),
    [`${FORM}/items/update`]: managing((context) => {
      const driver = known(context);
      return driver ? store(context, driver) : refused('_NOT_FOUND_');
    }),
    [`${FORM}/items/delete`]: managing((context) => {
      const { fleet, now } = context;
      const driver = known(context);
      if (!driver) return refused('_NOT_FOUND_');
      // A driver without a badge can go without the trackers having to learn anything.
      if (papersOf(fleet, driver).badge) badgesOf(fleet).changed = true;
      // Vehicles are handed over to driver 0 before the record goes, so none is left with the id
      // of a deleted driver.
      for (const vehicle of fleet.vehicles) if (vehicle.driver === driver.id) handOver(fleet, vehicle, 0, now);
      fleet.drivers.delete(driver.id);
      return DONE;
    }),
    [`${FORM}/checkdirty`]: ({ fleet }) => ({ success: true, data: badgesOf(fleet).changed ? 1 : 0 }),
    [`${FORM}/syncbadges`]: ({ fleet, manages }) => {
      if (!manages) return NO_RIGHT;
      badgesOf(fleet).changed = false;
      // The number is that of vehicles whose silentFrom is not 0; those where it is undefined
      // count too.
      return { success: true, data: fleet.vehicles.filter(({ silentFrom }) => silentFrom !== 0).length };
    },
  },
);
