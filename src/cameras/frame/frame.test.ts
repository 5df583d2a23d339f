import { renderHook } from '@testing-library/react-native';

import { OrientationModule } from '@/platform/orientation/index.fake';

import { canauxEquipes } from '../shared/channels';
import { ouvrirOngletCamera } from './camera_tabs';
import { useFreeOrientation } from '@/kit/frame/turning';

test.each([
  [4, 0, [1, 2, 3, 4]],
  [4, 5, [1, 3]],
  [2, 8, [1]],
  [-1, 0, [1]],
])('%d channels with the mask %d have cameras on %j', (count, mask, fitted) => {
  expect(canauxEquipes(count, mask)).toEqual(fitted);
});

test.each([
  ['VehicleCamera', 'CameraAdas', [7], 'PUSH'],
  ['CameraAdas', 'CameraPlayback', [7], 'REPLACE'],
  ['CameraFiles', 'VehicleCamera', [7], 'POP_TO'],
  ['CameraFiles', 'VehicleCamera', [], 'REPLACE'],
  ['CameraFiles', 'VehicleCamera', [7, 8], 'REPLACE'],
  ['CameraFiles', 'CameraFiles', [7], undefined],
] as const)('from %s to %s of vehicle 7, above the live screens of %j: %s', (from, to, live, action) => {
  const dispatch = jest.fn();
  const routes = live.map((vindex) => ({ name: 'VehicleCamera', params: { vindex } }));
  ouvrirOngletCamera({ getState: () => ({ routes }), dispatch }, from, to, { vindex: 7 });
  expect(dispatch.mock.calls[0]?.[0].type).toBe(action);
});

test('the live screen can still be turned when the screen above it has closed', () => {
  const [live, above] = [renderHook(useFreeOrientation), renderHook(useFreeOrientation)];
  above.unmount();
  expect(OrientationModule.locked).toBe(false);
  live.unmount();
  expect(OrientationModule.locked).toBe(true);
});
