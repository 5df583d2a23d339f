import { render } from '@testing-library/react-native';

import * as signs from './sign_icons';

const drawn = (element: React.JSX.Element) => JSON.stringify(render(element).toJSON());

test.each([
  ['speed_limit', 90, '"90"'],
  ['speed_limit', undefined, '"50"'],
  ['stop', undefined, '"STOP"'],
])('a sign of type %s and speed %s reads %s', (type, speedLimit, words) => {
  expect(drawn(<signs.TrafficSignIcon type={type} speedLimit={speedLimit} />)).toContain(words);
});

test('an unknown sign is a danger', () => {
  const danger = drawn(<signs.GenericDangerSign size={40} />);
  expect(drawn(<signs.TrafficSignIcon type="poi_garage" />)).toBe(danger);
  expect(drawn(<signs.TrafficSignIcon type="constructor" />)).toBe(danger);
});

test('each sign is a drawing of its own', () => {
  const { TrafficSignIcon: _, ...icons } = signs;
  const all = Object.values(icons).map((Icon) => drawn(<Icon speed={110} />));
  expect(new Set(all).size).toBe(21);
});
