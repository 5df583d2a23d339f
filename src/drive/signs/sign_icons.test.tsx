/*
 * Renders the icons to JSON text and looks into it: for the words on a sign, for equal drawings
 * and for the size.
 */
import { render } from '@testing-library/react-native';

import * as signs from './sign_icons';

const drawn = (element: React.JSX.Element) => JSON.stringify(render(element).toJSON());

// The quotes make the whole text count, so "90" would not be found in "190". Without a limit the
// sign falls back to 50.
test.each([
  ['speed_limit', 90, '"90"'],
  ['speed_limit', undefined, '"50"'],
  ['stop', undefined, '"STOP"'],
])('a sign of type %s and speed %s reads %s', (type, speedLimit, words) => {
  expect(drawn(<signs.TrafficSignIcon type={type} speedLimit={speedLimit} />)).toContain(words);
});

test('an unknown sign is a danger', () => {
  // 40 is the size that `TrafficSignIcon` takes when none is given; with another one the drawings
  // would differ.
  const danger = drawn(<signs.GenericDangerSign size={40} />);
  expect(drawn(<signs.TrafficSignIcon type="poi_garage" />)).toBe(danger);
  // Every plain object inherits a `constructor`, which must not pass for an icon.
  expect(drawn(<signs.TrafficSignIcon type="constructor" />)).toBe(danger);
});

test('each sign is a drawing of its own, of the size that it is given', () => {
  const icons = [
    signs.SpeedLimitSign,
    signs.EndSpeedLimitSign,
    signs.MinSpeedSign,
    signs.NoOvertakingSign,
    signs.NoEntrySign,
    signs.StopSign,
    signs.RadarSign,
    signs.PoliceCheckSign,
    signs.ParkingSign,
    signs.HospitalSign,
    signs.FuelStationSign,
    signs.PedestrianSign,
    signs.GenericDangerSign,
    signs.SpeedBumpSign,
    signs.SchoolZoneSign,
    signs.RoadWorksSign,
    signs.PotholeSign,
    signs.AnimalCrossingSign,
    signs.DangerousCurveSign,
    signs.PedestrianCrossingSign,
    signs.SlipperyRoadSign,
  ];
  const all = icons.map((Icon) => drawn(<Icon speed={110} size={52} />));
  // A set keeps equal strings once, so two icons that are drawn alike make it smaller than the
  // list.
  expect(new Set(all).size).toBe(icons.length);
  for (const one of all) expect(one).toContain('"width":52,"height":52');
});
