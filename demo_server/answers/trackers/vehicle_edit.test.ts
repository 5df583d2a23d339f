/*
 * Tests reading and saving a vehicle's record through the requests of the wizard. `open` starts a
 * session for one user and one vehicle; its helpers read the record, send it back with changes and
 * look up the registration on the map. Each test compares the records before and after a save.
 */
import { start, tracking } from '../../testing';

const asked = (task: string) => ({ plug: 'VehicleEdit', package: 'vehicles', task });

function open(user: string, id: number) {
  const { ask, own, rows, clock } = start(user);
  const read = () => rows({ ...asked('get'), id })[0] as Record<string, string | number | boolean | null>;
  /** Sends the record back as the wizard does. */
  const save = (changes: Record<string, string | number>, record = read()) => {
    // Null fields are not sent at all, and a field that is missing counts as unchanged.
    const sent = Object.entries({ ...record, ...changes }).filter(([, value]) => value !== null);
    const fields = sent.map(([name, value]) => [name, typeof value === 'boolean' ? Number(value) : value]);
    return ask({ ...own, ...asked('update'), ...Object.fromEntries(fields) });
  };
  return { read, save, clock, tagOnMap: () => rows(tracking(id))[0]?.tag };
}

test('a save changes what was changed, and the map shows the new registration', () => {
  const { read, save, tagOnMap } = open('demo', 110);
  const before = read();
  // Every field goes back as it was read, so none may be taken for a change.
  expect(save({})).toEqual({ success: true, message: '_OK_' });
  expect(read()).toEqual(before);

  const changes = {
    tag: 'LT 7 ZZ',
    speed: 70,
    carrier_code: before.carrier_code === 'BAO' ? 'FLV' : 'BAO',
    fuel_coef: 2,
  };
  save(changes);
  expect(read()).toEqual({ ...before, ...changes });
  expect(tagOnMap()).toBe('LT 7 ZZ');
});

test('an odometer that was only read does not take back what was driven since', () => {
  const { read, save, clock } = open('demo', 101);
  const before = read();
  clock.now += 8 * 3_600_000;
  // Handing over `before` keeps `save` from reading again, which would put a newer odometer in
  // place of the one that is sent back.
  save({}, before);
  expect(Number(read().odometer)).toBeGreaterThan(Number(before.odometer));
});

test.each([
  ['another tracker has the serial', 'partner', { vehiculeid: '864000000799819' }, '_CHECK_SERIAL_'],
  ['another vehicle has the registration', 'partner', { tag: 'LT 101 AA CAM' }, '_CHECK_REGISTRATION_'],
  ['a figure is none', 'partner', { speed: 'fast' }, '"fast" is not a number (speed).'],
  ['somebody may only look', 'assistant', { vin: 'X' }, '_NO_RIGHT_'],
])('refuses when %s', (_, user, changes, message) => {
  const { read, save } = open(user, 104);
  const before = read();
  expect(save(changes)).toMatchObject({ success: false, message });
  // The message alone would not show that nothing was written before the refusal.
  expect(read()).toEqual(before);
});
