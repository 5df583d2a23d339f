/*
 * Answers the wizard that edits a vehicle with its tracker. A save is first reduced to the fields
 * that differ, then checked by `objection`, and only then written by `changeSetup`, so a refused
 * one changes nothing.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { profilesOf } from '../../world/fuel_profiles';
import { CARRIERS, managedTracker, managedTrackers, nameOf, type Tracker } from './managed';
import { typeOf } from './device_types';
import { changeSetup, changesIn, readSetup, type SetupRecord } from './vehicle_setup';

const CHANNELS = [1, 2, 3, 4, 5, 6, 7, 8];

/** Why the platform won't have these changes. */
function objection(context: Context, tracker: Tracker, changes: SetupRecord): string | undefined {
  // Comparing objects is enough to leave out the tracker itself, as each vehicle has just one.
  const others = managedTrackers(context).filter((other) => other !== tracker);
  const { vehiculeid, tag, smsno, dev_type, carrier_code } = changes;
  if (vehiculeid !== undefined && others.some(({ vehicle }) => vehicle.imei === vehiculeid)) return '_CHECK_SERIAL_';
  if (tag !== undefined && others.some(({ vehicle }) => vehicle.tag === tag)) return '_CHECK_REGISTRATION_';
  // An empty SIM number is not compared, so several trackers may go without.
  const other = smsno ? others.find(({ sim }) => sim === smsno) : undefined;
  if (other) return `_CHECK_SIM_NUMBER_|${other.vehicle.tag}|${nameOf(other.fleet.account)}`;
  // `changesIn` has turned the text of numeric fields into numbers, "fast" into NaN; the message
  // takes the text as sent from `params`.
  const wrong = Object.keys(changes).find((name) => Number.isNaN(changes[name]));
  if (wrong) return `"${context.params[wrong]}" is not a number (${wrong}).`;
  if (dev_type !== undefined && !typeOf(String(dev_type))) return `There is no device type "${String(dev_type)}".`;
  // `in` would also accept inherited names such as "toString".
  if (carrier_code !== undefined && !Object.hasOwn(CARRIERS, String(carrier_code))) {
    return `There is no carrier "${String(carrier_code)}". Known are ${Object.keys(CARRIERS).join(', ')}.`;
  }
  return undefined;
}

function update(context: Context) {
  const { params, manages, now } = context;
  if (!manages) return NO_RIGHT;
  const tracker = managedTracker(context, params.id);
  if (!tracker) return refused('Vehicle not found');
  const changes = changesIn(tracker, params);
  const reason = objection(context, tracker, changes);
  if (reason) return { success: false, message: reason };
  // The channels are no fields of the record, so they bypass `changesIn`. Channels 2 and 4 become
  // the mask 2 + 8 = 10 in `changeSetup`.
  const channels = CHANNELS.filter((channel) => params[`dvr_ch${channel}`] === '1');
  changeSetup(tracker, changes, channels, now);
  return { success: true, message: '_OK_' };
}

export const answers: Answers = {
  'plug/VehicleEdit/get': (context) => {
    // Reading also notes the odometer that a later save is compared with.
    const tracker = managedTracker(context, context.params.id);
    return { rows: tracker ? [readSetup(tracker, context.now)] : [] };
  },
  'plug/VehicleEdit/tanks': ({ fleet }) => ({
    rows: profilesOf(fleet).tank.map(({ id, name, capacity_liters }) => ({ id, name, volume: capacity_liters })),
  }),
  'plug/VehicleEdit/update': update,
};
