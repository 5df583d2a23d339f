import { channelCount, hasChannel, switchChannel, withEffects } from './rules';

test.each([
  ['taken off the usual four', { dvr_sensors: 0, dvr_sensors_default: 4, dvr_channels_mask: 0 }, 2, 13],
  ['connected again', { dvr_sensors: '', dvr_sensors_default: '4', dvr_channels_mask: '13' }, 2, 0],
  ['the last one taken off', { dvr_sensors: 2, dvr_channels_mask: 1 }, 1, 0],
  ['one of more than are shown', { dvr_sensors: 12, dvr_channels_mask: 0 }, 1, 4094],
  ['one of all that a mask can name', { dvr_sensors: 40 }, 1, 2 ** 32 - 2],
  ['connected again among those', { dvr_sensors: 32, dvr_channels_mask: 2 ** 32 - 2 }, 1, 0],
])('the mask after a channel is switched: %s', (_, config, channel, mask) => {
  expect(switchChannel(config, channel)).toBe(mask);
});

test('a record without cameras of its own has eight channels, all installed', () => {
  expect([channelCount({}), hasChannel({}, 8), hasChannel({ dvr_channels_mask: 4 }, 2)]).toEqual([8, true, false]);
});

test.each([
  [{ vt_mode: 0 }, { vt_mode: 0, intervals: 90, static_intervals: 15 }],
  [{ vt_mode: 3 }, { vt_mode: 3, intervals: 15, static_intervals: 5 }],
  [{ fuel_meter: -1 }, { fuel_meter: -1, cons_mode: 0 }],
  [{ fuel_meter: 0 }, { fuel_meter: 0, cons_mode: 1 }],
  [{ speed: '90' }, { speed: '90' }],
])('what %p brings about', (patch, expected) => expect(withEffects(patch)).toEqual(expected));
