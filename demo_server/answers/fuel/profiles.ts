/*
 * Answers the requests that list, create, update and delete the three kinds of fuel profile. One
 * factory builds the same four answers for each kind, and the kinds differ only in their default
 * fields and in the vehicle settings that can point to them. A create or update first turns the
 * parameters into a full set of fields, then checks the name, then writes to the fleet's list. A
 * delete first looks for vehicles that still use the profile, in the account's own fleet and in
 * those of its clients.
 */
import { clientsOf } from '../../clients';
import type { Answers, Context } from '../../context';
import { fittedWith } from '../../world/fuel_configs';
import { profilesOf, type Catalogue, type Profile } from '../../world/fuel_profiles';
import { done, no, NOT_ALLOWED } from './figures';

/** The fields of a profile beside its name, with what stands for a missing one. */
const FIELDS: Record<Catalogue, Record<string, string | number>> = {
  vehicle: {
    description: '',
    vehicle_type: 'light',
    fuel_type: 'diesel',
    tank_count: 1,
    primary_source: 'analog',
    secondary_source: 'none',
    consumption_method: 'sensor',
  },
  tank: {
    manufacturer: '',
    model: '',
    shape: 'rectangular',
    sensor_type: 'resistive',
    calibration_type: 'linear',
    capacity_liters: 0,
    usable_capacity: 0,
    reserve_liters: 0,
  },
  sensor: {
    manufacturer: '',
    model: '',
    technology: 'analog',
    output_type: 'voltage',
    io_ref_code: '',
    output_min: 0,
    output_max: 0,
    precision_percent: 0,
    response_time_ms: 0,
    temperature_compensation: 0,
  },
};

const USERS: Record<Catalogue, readonly ('vehicle_profile_id' | `tank${1 | 2}_${'profile' | 'sensor'}_id`)[]> = {
  vehicle: ['vehicle_profile_id'],
  tank: ['tank1_profile_id', 'tank2_profile_id'],
  sensor: ['tank1_sensor_id', 'tank2_sensor_id'],
};

/**
 * A string result is the message of a refusal, so callers must test for it before using the
 * fields. Only the names in FIELDS are copied from the request.
 */
function read(kind: Catalogue, { params }: Context): Omit<Profile, 'id'> | string {
  const name = params.name?.trim();
  if (!name) return 'A name is required.';
  const profile: Omit<Profile, 'id'> = { name };
  for (const [field, usual] of Object.entries(FIELDS[kind])) {
    const sent = params[field] === 'on' ? '1' : params[field];
    // The type of the default decides the type of the value: a ticked box sends "on", which
    // becomes "1" and then 1 for a numeric field. A missing field takes its default, but an empty
    // numeric one becomes 0.
    const value = typeof usual === 'number' && sent !== undefined ? Number(sent) : (sent ?? usual);
    if (Number.isNaN(value)) return `"${sent}" is not a number.`;
    profile[field] = value;
  }
  return profile;
}

function catalogue(plug: string, kind: Catalogue): Answers {
  const list = ({ fleet }: Context) => profilesOf(fleet)[kind];
  const store = (context: Context, old?: Profile) => {
    const fields = read(kind, context);
    if (typeof fields === 'string') return no(fields);
    // Leaving out the old profile lets an update keep its own name or change only its capitals.
    const taken = list(context).some(
      (one) => one !== old && one.name.toLowerCase() === fields.name?.toString().toLowerCase(),
    );
    if (taken) return no('There is a profile of this name already.');
    const profile = { ...fields, id: old?.id ?? context.world.nextId() } as Profile;
    // Assigning into the old object keeps its id and its place in the list.
    if (old) Object.assign(old, profile);
    else list(context).push(profile);
    return done(profile.id);
  };
  const onKnown = (work: (context: Context, profile: Profile) => unknown) => (context: Context) => {
    const profile = list(context).find(({ id }) => id === Number(context.params.id));
    // The right is tested before the result of the search, so an account without it does not learn
    // whether the id exists.
    if (!context.manages) return NOT_ALLOWED;
    return profile ? work(context, profile) : no('This profile does not exist any more.');
  };
  const remove = (context: Context, profile: Profile) => {
    const fleets = [context.fleet, ...clientsOf(context).map(context.world.fleet)];
    const users = fleets.flatMap((fleet) =>
      fleet.vehicles.filter((vehicle) => {
        // A vehicle counts once, even if both of its tanks use the profile.
        const { config } = fittedWith(fleet, vehicle);
        return config && USERS[kind].some((field) => config[field] === profile.id);
      }),
    );
    if (users.length) return no(`This profile is in use: ${users.length} vehicle(s) point to it.`);
    list(context).splice(list(context).indexOf(profile), 1);
    return done(profile.id);
  };
  return {
    [`plug/${plug}/list`]: (context) => ({ rows: list(context) }),
    [`plug/${plug}/new`]: (context) => (context.manages ? store(context) : NOT_ALLOWED),
    [`plug/${plug}/update`]: onKnown(store),
    [`plug/${plug}/delete`]: onKnown(remove),
  };
}

export const profileAnswers: Answers = {
  ...catalogue('VehicleFuelProfiles', 'vehicle'),
  ...catalogue('TankProfiles', 'tank'),
  ...catalogue('SensorProfiles', 'sensor'),
};
