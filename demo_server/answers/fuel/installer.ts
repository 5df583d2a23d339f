/*
 * Answers the installers' requests: their clients with counts of equipped vehicles, the state of
 * each vehicle's fuel equipment, and the recording of an installation. A vehicle passes from
 * equipped to configured to installed, and `install` insists on the configuration before it
 * records the last step through `refit`.
 */
import { clientsOf } from '../../clients';
import type { Answers, Context } from '../../context';
import type { Account } from '../../world/accounts';
import { dateText } from '../../world/clock';
import { fittedWith, refit, type Fitted } from '../../world/fuel_configs';
import { trackerOf } from '../trackers/managed';
import { no, NOT_ALLOWED, sum, tableOf } from './figures';

const RESERVED = no('Your account is not registered as an installer.');

/**
 * A user below the account is never an installer. The account itself counts when it is marked as a
 * partner or when another account names it as its partner.
 */
const isInstaller = ({ session, world }: Context) =>
  !session.user &&
  (session.account.partner || world.accounts.some(({ partnerId }) => partnerId === session.account.id));

/**
 * Counts in the client's own fleet rather than in the one of the request, so each row stands for
 * its account whatever the scope.
 */
function clientRow({ world }: Context, account: Account) {
  const fleet = world.fleet(account);
  const equipped = fleet.vehicles.filter((vehicle) => fittedWith(fleet, vehicle).config).length;
  return { userid: account.id, client: account.company, vehicles: fleet.vehicles.length, equipped };
}

/** The scope of a request does not change whose clients these are. */
export const clientAnswers: Answers = {
  'plug/InstallerConsole/clients': (context) => {
    if (!isInstaller(context)) return RESERVED;
    const rows = clientsOf(context).map((account) => clientRow(context, account));
    return {
      rows: rows.map(({ userid, client, vehicles, equipped }) => ({
        userid,
        client,
        vehicules: vehicles,
        equipes: equipped,
      })),
    };
  },
  'plug/IotManager/fuel_clients': (context) => {
    const rows = clientsOf(context).map((account) => clientRow(context, account));
    return {
      rows: rows.map(({ userid, client, vehicles, equipped }) => ({
        userid,
        client,
        equipes: equipped,
        suivis: vehicles,
      })),
    };
  },
};

/**
 * The furthest step is tested first: an installed vehicle also has a configuration, and would
 * otherwise still show as to be recorded.
 */
function stage({ meter, config, installed_at }: Fitted) {
  if (installed_at) return 'Installed';
  if (config) return 'To be recorded';
  return meter ? 'To be configured' : 'Not equipped';
}

function vehicles(context: Context) {
  if (!isInstaller(context)) return RESERVED;
  const { fleet } = context;
  return {
    rows: context.vehicles.map((vehicle) => {
      const fitted = fittedWith(fleet, vehicle);
      // Drops tanks that are not set, whether undefined or 0, so that a vehicle with one tank
      // counts the points of one table.
      const tanks = [fitted.config?.tank1_profile_id, fitted.config?.tank2_profile_id].filter(Boolean);
      return {
        vindex: vehicle.vindex,
        tag: vehicle.tag,
        imei: vehicle.imei,
        dev_type: trackerOf(fleet, vehicle)?.model ?? '',
        tank_volume: fitted.config ? vehicle.tank : 0,
        fuel_meter: fitted.meter ? 1 : 0,
        configured: fitted.config ? 1 : 0,
        points_calibration: sum(tanks, (tank) => tableOf(context, tank).length),
        etat: stage(fitted),
        install_ref: fitted.install_ref,
        install_notes: fitted.install_notes,
        installed_by: fitted.installed_by,
        installed_at: fitted.installed_at,
      };
    }),
  };
}

/**
 * The checks run from the caller to the vehicle to the request, and nothing is written until all
 * have passed.
 */
function install(context: Context) {
  const { params, fleet, session, now, manages } = context;
  if (!isInstaller(context)) return RESERVED;
  if (!manages) return NOT_ALLOWED;
  const vehicle = context.vehicle('vindex');
  if (!vehicle) return no('There is no such vehicle.');
  if (!params.install_ref?.trim()) return no('An installation reference is required.');
  if (!fittedWith(fleet, vehicle).config) return no('This vehicle has no fuel configuration yet.');
  // `installed_by` takes the company of the account that is logged in, so the record names the
  // installer even when the vehicle belongs to a client.
  refit(fleet, vehicle, {
    meter: true,
    install_ref: params.install_ref.trim(),
    install_notes: params.install_notes?.trim() ?? '',
    installed_by: session.account.company,
    installed_at: dateText(now),
  });
  return { success: true, msg: 'Saved', id: vehicle.vindex };
}

export const installerAnswers: Answers = {
  'plug/InstallerConsole/vehicles': vehicles,
  'plug/InstallerConsole/install': install,
};
