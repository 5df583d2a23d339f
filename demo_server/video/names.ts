import { OWNER } from '../world/accounts';
import type { World } from '../world/world';
import { openUnits } from './streams';

const NAMELESS = 'CAMERA';

/** The names that cameras write into their pictures. */
export function nameOfVehicle(world: World, vindex: number): string {
  // An account's vehicles are numbered by the account; the demonstration's own fleet has the small numbers.
  const id = vindex < 10_000 ? OWNER : Math.floor(vindex / 10_000);
  const account = world.accounts.find((one) => one.id === id);
  return (account && world.fleet(account).byIndex.get(vindex)?.tag) || NAMELESS;
}

export function nameOfUnit(world: World, imei: string): string {
  const owner = world.accounts.find(({ id }) => id === OWNER);
  const open = [...openUnits(world).values()].map(({ vehicle }) => vehicle);
  const known = [...open, ...(owner ? world.fleet(owner).vehicles : [])];
  return known.find((vehicle) => vehicle.imei === imei)?.tag ?? NAMELESS;
}
