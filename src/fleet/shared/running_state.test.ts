import { findVehicles } from './picker/vehicle_picker';
import { runningState } from './running_state';

test.each([
  ['moving', { rmode: 1, dtrun: 'A', spe: 41.6 }, { state: 'Moving', since: 'A', speed: 42 }],
  ['moving, as its speed says', { rmode: -1, dtrun: 'A', spe: 3 }, { state: 'Moving', since: undefined, speed: 3 }],
  [
    'started, not yet driving',
    { rmode: 1, dtrun: '', spe: 0 },
    { state: 'Moving', since: undefined, speed: undefined },
  ],
  ['stopped, whatever the last speed', { rmode: 0, dtrun: 'A', spe: 9 }, { state: 'Stopped', since: 'A' }],
  ['offline', { cnx: 0, rmode: 1, dt: 'B', dtrun: 'A', spe: 9 }, { state: 'Offline', since: 'B', speed: undefined }],
])('a vehicle is %s', (_, vehicle, expected) => {
  expect(runningState({ vindex: 1, ...vehicle })).toMatchObject(expected);
});

test('a vehicle is found by its name or its driver', () => {
  const fleet = [{ vindex: 1, tag: 'LT 12' }, { vindex: 2, tag: 'LT 1 CAM', drv: 'Nour' }, { vindex: 3 }];
  const found = (search: string) => findVehicles(fleet, search).map(({ vindex }) => vindex);
  expect([found('  '), found('lt 1'), found('lt 1 '), found('nour'), found('x')]).toEqual([
    [1, 2, 3],
    [1, 2],
    [2],
    [2],
    [],
  ]);
});
