import { DAY } from './days';
import { perAccount } from './kept';
import { KINDS } from './kinds';
import { between, pick } from './random';
import { makeVehicle } from './vehicle_seed';

const REASONS = [
  ['Sold', 'Vendu'],
  ['Written off', 'Hors d’usage'],
  ['Lease ended', 'Fin de location'],
] as const;

/** Keeps their indexes apart from those in service, of which an account has fewer. */
const INDEX_OFFSET = 5000;

/** Vehicles that were taken off the account. No list has them any more; there is one for every fifteen in service. */
export const formerVehiclesOf = perAccount(({ account, vehicles, world }) =>
  vehicles
    .filter((_, index) => index % 15 === 2)
    .map(({ vindex, group, type }) => {
      const kind = Object.values(KINDS).find((one) => one.type === type) ?? KINDS.car;
      const deactivated = world.began - between(10, 400, vindex, 71) * DAY;
      return {
        vehicle: {
          ...makeVehicle(account.id, vindex + INDEX_OFFSET, kind, group, world.began),
          silentFrom: deactivated,
        },
        created: deactivated - between(300, 700, vindex, 72) * DAY,
        deactivated,
        reason: pick(REASONS, vindex, 73),
      };
    }),
);
