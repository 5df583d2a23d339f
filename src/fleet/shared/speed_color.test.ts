import { getSpeedColor, shouldBlink } from './speed_color';

const [GREY, BLUE, GREEN, ORANGE, RED] = ['#9ca3af', '#228aff', '#0ba800', '#fd8e00', '#eb2c00'];

it.each([
  [130, 90, 0, GREY],
  [1.9, 90, 1, BLUE],
  [2, 0, 1, GREEN],
  [67, 90, 1, GREEN],
  [68, 90, 1, ORANGE],
  [89, 90, undefined, ORANGE],
  [90, 90, 1, RED],
])('%d km/h where %d are allowed, connection %s: %s', (speed, limit, cnx, color) => {
  expect(getSpeedColor(speed, limit, cnx)).toBe(color);
});

test('only a vehicle a third over its limit blinks', () => {
  expect([shouldBlink(119, 90), shouldBlink(120, 90), shouldBlink(200, 0)]).toEqual([false, true, false]);
});
