/*
 * Checks that Polyline covers all shown points and, when one is added, draws a single piece again.
 */
import { render } from '@testing-library/react-native';

import { Polyline } from './polyline';
import { Line } from './shapes';

jest.mock('./shapes', () => ({ Line: jest.fn(() => null) }));
const drawn = jest.mocked(Line);

it('draws only the end of a line that grows, however long it is', () => {
  const path = Array.from({ length: 12_000 }, (_, index) => ({ latitude: index / 1e4, longitude: 9 }));
  const line = (shown: number) => <Polyline coordinates={path} shown={shown} color="#000" width={5} />;
  const { rerender } = render(line(11_900));
  // Neighbouring pieces share a point, so each after the first drops its own first one.
  const whole = drawn.mock.calls.flatMap(([{ coordinates }], index) => coordinates.slice(index ? 1 : 0));
  expect(whole).toEqual(path.slice(0, 11_900));

  // The last piece starts at point 11,750; only its end changes, from 11,900 to 11,901.
  drawn.mockClear();
  rerender(line(11_901));
  expect(drawn).toHaveBeenCalledTimes(1);
  expect(drawn.mock.lastCall?.[0].coordinates.at(-1)).toBe(path[11_900]);
});
