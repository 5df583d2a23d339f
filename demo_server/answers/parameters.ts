/*
 * Answers the vehicle settings screen: it loads one vehicle, stores changes to one or several, and
 * lists drivers, groups, countries and makes. store checks the right, the vehicles and the tag
 * before change touches the first vehicle, so a request refused there changes nothing. change
 * writes straight into the fleet's vehicle objects, from which settings and the group tree are
 * built anew for each request.
 */
import { merge, NO_RIGHT, refused, type Answers, type Context } from '../context';
import { setOdometer, stateAt } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import { pick } from '../world/random';
import { handOver } from '../world/records';
import { groupAnswers } from './groups';

const countries = [
  ['CM', 'Cameroon'],
  ['CI', 'Ivory Coast'],
  ['FR', 'France'],
  ['GA', 'Gabon'],
  ['NG', 'Nigeria'],
  ['SN', 'Senegal'],
  ['TD', 'Chad'],
] as const;

/**
 * An unknown code is given back as it is: 'CM' becomes 'Cameroon', 'XX' stays 'XX'.
 */
export const countryName = (code: string) => countries.find(([one]) => one === code)?.[1] ?? code;

const makes = ['Berlan', 'Hagen', 'Kimoto', 'Tarona', 'Volkar'];

function settings(vehicle: Vehicle, now: number) {
  // mileage and init_odo add up to the odometer, apart from rounding: with vehicle.odometer at
  // 50,000 and km at 50,300 they are 1,500 and 48,800.
  const { km } = stateAt(vehicle, now);
  return {
    id: vehicle.vindex,
    tag: vehicle.tag,
    tag2: vehicle.tag2,
    brand: vehicle.brand,
    model: vehicle.model,
    year: vehicle.year,
    country: vehicle.country,
    groupid: vehicle.group,
    default_driverid: vehicle.driver,
    speed: vehicle.maxSpeed,
    mileage: Math.round(km - vehicle.odometer + 1200),
    init_odo: Math.round(vehicle.odometer - 1200),
    odometer: Math.round(km * 10) / 10,
    fuel_meter: 0,
    cons_mode: vehicle.fuelManaged,
    cons_factor: vehicle.thirst,
    cons_empty: vehicle.tankEmpty,
    cons_full: vehicle.tankFull,
    icon: vehicle.type.toLowerCase(),
    _width: 32,
    _height: 32,
    photo: '',
  };
}

/** A number that was sent, when it is one and within its limits. */
function given(text: string | undefined, most: number): number | undefined {
  // Missing or empty text becomes NaN, which fails both comparisons. The text '0' is not empty, so
  // a zero that was sent gets through.
  const value = text ? Number(text) : NaN;
  return value >= 0 && value <= most ? value : undefined;
}

function change({ params, fleet, now }: Context, vehicle: Vehicle) {
  // Whatever given turns down leaves the old value: a speed of 300 is over the limit of 250 and
  // changes nothing.
  vehicle.maxSpeed = given(params.speed, 250) ?? vehicle.maxSpeed;
  if (fleet.groups.some((group) => group.id === Number(params.groupid))) vehicle.group = Number(params.groupid);
  const driver = given(params.default_driverid, Infinity);
  // Zero is passed on without a lookup, while any other id must belong to one of the fleet's
  // drivers. If nothing usable was sent, the driver stays.
  if (driver === 0 || (driver && fleet.drivers.has(driver))) handOver(fleet, vehicle, driver, now);
  // A request with vs may name several vehicles, so it stops at speed, group and driver; what
  // follows, such as the tag, describes a single vehicle.
  if (params.vs) return;
  // A blank tag keeps the old one, whereas tag2, brand, model and country may be emptied by
  // sending empty text.
  vehicle.tag = params.tag?.trim() || vehicle.tag;
  vehicle.tag2 = params.tag2 ?? vehicle.tag2;
  vehicle.brand = params.brand ?? vehicle.brand;
  vehicle.model = params.model ?? vehicle.model;
  vehicle.country = params.country ?? vehicle.country;
  vehicle.year = given(params.year, 2100) ?? vehicle.year;
  vehicle.fuelManaged = given(params.cons_mode, 1) ?? vehicle.fuelManaged;
  vehicle.thirst = given(params.cons_factor, 200) ?? vehicle.thirst;
  vehicle.tankEmpty = given(params.cons_empty, 50) ?? vehicle.tankEmpty;
  vehicle.tankFull = given(params.cons_full, 50) ?? vehicle.tankFull;
  const odometer = given(params.odometer, 5e6);
  // Zero counts as not sent here, unlike for the figures above.
  if (odometer) setOdometer(vehicle, now, odometer);
}

function store(context: Context) {
  const { params, manages, vehicles, fleet } = context;
  if (!manages) return NO_RIGHT;
  // The text '12,15' becomes [12, 15].
  const wanted = (params.vs || params.id || '').split(',').map(Number);
  const chosen = vehicles.filter((vehicle) => wanted.includes(vehicle.vindex));
  // All or nothing: one id that is unknown, outside the vehicles of this context or sent twice
  // makes chosen shorter than wanted, and no vehicle is changed.
  if (!chosen.length || chosen.length < wanted.length) return refused('_NOT_FOUND_');
  // Looks through the whole fleet, not just the vehicles of this context. The chosen ones are left
  // out, so that a vehicle can be saved under the tag it already has.
  const taken = fleet.vehicles.some((vehicle) => vehicle.tag === params.tag?.trim() && !chosen.includes(vehicle));
  if (taken) return refused('_REC_EXISTS_');
  for (const vehicle of chosen) change(context, vehicle);
  return '_OK_';
}

const groupChanges = groupAnswers('frm/VehiclesSetting', {
  groups: ({ fleet }) => fleet.groups,
  items: ({ fleet }) => fleet.vehicles,
  item: ({ vehicle }) => vehicle('vindex'),
});

export const answers: Answers = merge(groupChanges, {
  'frm/VehiclesSetting/vehicle/load': ({ vehicle, now }) => {
    const found = vehicle('id');
    return { rows: found ? [settings(found, now)] : [] };
  },
  'frm/VehiclesSetting/vehicle/store': store,
  'frm/VehiclesSetting/drivers': ({ fleet }) => ({
    rows: [...fleet.drivers.values()].map(({ id, name }) => ({ id, name })),
  }),
  'frm/VehiclesSetting/groups/list': ({ fleet, vehicles, params }) => {
    const search = (params.query ?? '').toLowerCase();
    const groups = fleet.groups.map(({ id, name }) => {
      const mine = vehicles.filter(({ group, tag }) => group === id && tag.toLowerCase().includes(search));
      const children = mine.map(({ vindex, tag }) => ({
        oid: vindex,
        text: tag,
        iconCls: pick(['car-gprs', 'car-gprs', 'car-hybrid', 'car-sat'], vindex, 81),
        m: pick(['smart', 'smart', 'brute', 'vt', 'watch', 'sleep'], vindex, 82),
        icn: '',
      }));
      return { oid: id, text: name, t: mine.length, children };
    });
    // A search drops the groups without a match; without one, empty groups stay in the tree.
    return search ? groups.filter((group) => group.t) : groups;
  },
  'sys/GetCountries': () => ({ rows: countries.map(([code, country]) => ({ code, country })) }),
  'sys/GetMakes': () => ({ rows: makes.map((name) => ({ name })) }),
});
