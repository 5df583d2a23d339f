/*
 * Describes the accessories that watch cargo, axles and tyres, and works out what they measure.
 * Most readings come from around(), which lets a value waver about a centre, while weights come
 * from load(). Alarms compare two successive states and are raised on the crossing of a limit, not
 * for as long as the value stays beyond it. The limits of the cold tag are themselves properties,
 * so set_limits changes what later comparisons use.
 */
import type { Event, Model, Property } from '../types';
import { around, asParam, battery, fallsUnder, load, lowBattery, openDoor } from './readings';

const temperature: Property = {
  id: 'temperature',
  label: 'Temperature',
  type: 'float',
  unit: '°C',
  range: [-40, 85],
  // An open door moves the centre from 3.8 to 9.5. With a chance between 0 and 1, the spread of
  // 1.6 means 0.8 either way: 3.0 to 4.6 when closed and 8.7 to 10.3 when open. That lies on
  // either side of the initial upper limit of 8, so opening the door can raise too_warm.
  read: (moment) => around(moment, openDoor(moment) ? 9.5 : 3.8, 1.6, 76),
};
/**
 * The id must stay equal to the key that too_warm or too_cold looks up in the state, and to the
 * parameter of set_limits.
 */
const limit = (id: string, label: string, value: number): Property => ({
  id,
  label,
  type: 'float',
  unit: '°C',
  range: [-40, 85],
  writable: true,
  // The same value for every vehicle and moment, as a starting point for set_limits.
  read: () => value,
});
const lowest = limit('limit_low', 'Lowest allowed', 0);
const highest = limit('limit_high', 'Highest allowed', 8);
/**
 * Shared by the regular report and both alarms, so all three carry the temperature under the same
 * id.
 */
const measured = [asParam(temperature, { required: true })];

const tooWarm: Event = {
  id: 'too_warm',
  label: 'Too warm',
  descript: 'The cargo is warmer than allowed.',
  params: measured,
  // Each temperature is held against the limit of its own moment. From 7.9 to 8.4 with a limit of
  // 8 raises this, from 8.4 to 8.6 does not, and exactly 8 is still allowed. Lowering the limit
  // from 8 to 4 at a steady 5 degrees is a crossing too. A missing value becomes NaN, which makes
  // the comparison false.
  raised: (is, was) =>
    Number(is.temperature) > Number(is.limit_high) && Number(was.temperature) <= Number(was.limit_high),
};
const tooCold: Event = {
  id: 'too_cold',
  label: 'Too cold',
  descript: 'The cargo is colder than allowed.',
  params: measured,
  // The mirror image for the lower limit: with a limit of 0, going from 0 to -0.1 raises it, since
  // 0 itself still counts as allowed.
  raised: (is, was) =>
    Number(is.temperature) < Number(is.limit_low) && Number(was.temperature) >= Number(was.limit_low),
};

/**
 * The offset has two uses, so each zone needs one of its own: it shifts the centre, and it picks a
 * separate draw so that the zones do not waver in step. Zone 3, with offset 3, centres on 27 and
 * draws with 83.
 */
const zone = (channel: string, offset: number): Property => ({
  id: `t${channel}`,
  label: `Zone ${channel}`,
  type: 'float',
  unit: '°C',
  range: [-55, 125],
  channel,
  read: (moment) => around(moment, 24 + offset, 2, 80 + offset),
});

const weight: Property = {
  id: 'weight',
  label: 'Load',
  type: 'int',
  unit: 'kg',
  range: [0, 20000],
  // The axle properties copy this one with 3100 and 5900, which make up the 9000 here. The random
  // factor in load() depends on vehicle and day but not on the maximum, so the axles add up to the
  // total, apart from rounding to tens.
  read: (moment) => load(moment, 9000),
};

const wheel = (channel: string): Property => ({
  id: `wheel${channel}`,
  label: `Wheel ${channel}`,
  type: 'float',
  unit: 'bar',
  range: [0, 14],
  channel,
  // Tyres read slightly higher on the move, 8.3 against 8. Adding the channel gives each wheel its
  // own draw, 91 to 94.
  read: (moment) => around(moment, moment.state.moving ? 8.3 : 8, 0.2, 90 + Number(channel)),
});

export const cargoModels: Model[] = [
  {
    model: 'N3 Cold',
    vendor: 'Nordvala',
    category: 'temperature',
    links: ['BLE'],
    descript: 'Wireless temperature and humidity tag for refrigerated cargo, with limits of its own.',
    properties: [
      temperature,
      {
        id: 'humidity',
        label: 'Humidity',
        type: 'float',
        unit: '%',
        range: [0, 100],
        // Wavers by up to 6 about 62 for a chance between 0 and 1, well inside the stated range.
        read: (moment) => around(moment, 62, 12, 77),
      },
      lowest,
      highest,
      battery,
    ],
    actions: [
      {
        id: 'set_limits',
        label: 'Set the limits',
        descript: 'An alarm is raised outside of them.',
        params: [asParam(lowest, { required: true, preset: 0 }), asParam(highest, { required: true, preset: 8 })],
        // Both parameters are made from the limit properties by asParam, so their ids already are
        // the right keys.
        does: (given) => given,
      },
      { id: 'blink', label: 'Blink', descript: 'Helps to find the tag between the goods.' },
    ],
    events: [
      { id: 'temperature_report', label: 'Temperature report', params: measured, regular: true },
      tooWarm,
      tooCold,
      lowBattery,
    ],
  },
  {
    model: 'TW-3',
    vendor: 'Kelvara',
    category: 'temperature',
    links: ['1WIRE'],
    descript: 'Three temperature sensors on one wire.',
    properties: [zone('1', 0), zone('2', 1), zone('3', 3)],
    actions: [],
    events: [
      {
        id: 'sensor_lost',
        label: 'Sensor lost',
        channel: '1',
        params: [{ id: 'sensor', label: 'Sensor', type: 'int', range: [1, 3], required: true }],
      },
    ],
  },
  {
    model: 'AX-20',
    vendor: 'Massenor',
    category: 'load',
    links: ['CAN', 'RS485'],
    descript: 'Axle load sensors for air suspension.',
    properties: [
      weight,
      { ...weight, id: 'axle1', label: 'Front axle', channel: '1', read: (moment) => Math.round(load(moment, 3100)) },
      { ...weight, id: 'axle2', label: 'Rear axle', channel: '2', read: (moment) => Math.round(load(moment, 5900)) },
      { id: 'zero', label: 'Zero point', type: 'string', read: () => 'factory' },
    ],
    actions: [
      {
        id: 'tare',
        label: 'Set to zero',
        descript: 'Only with an empty vehicle.',
        // Replaces the initial text factory under the same id. The weights are computed without
        // it.
        does: () => ({ zero: 'by command' }),
      },
    ],
    events: [
      {
        id: 'overload',
        label: 'Overload',
        descript: 'More than 8000 kg on board.',
        params: [asParam(weight, { required: true })],
        // Raised once on the way up: from 7990 to 8010 it is, from 8010 to 8200 it is not, and
        // exactly 8000 is no overload.
        raised: (is, was) => Number(is.weight) > 8000 && Number(was.weight) <= 8000,
      },
      {
        id: 'unloaded',
        label: 'Unloaded',
        descript: 'The vehicle is nearly empty.',
        params: [asParam(weight, { required: true })],
        raised: fallsUnder('weight', 500),
      },
    ],
  },
  {
    model: 'PN-6',
    vendor: 'Rondello',
    category: 'tyres',
    links: ['433MHZ', 'CAN'],
    descript: 'Tyre pressure sensors for up to six wheels.',
    properties: ['1', '2', '3', '4'].map(wheel),
    actions: [],
    events: [
      {
        id: 'low_pressure',
        label: 'Low pressure',
        params: [
          { id: 'wheel', label: 'Wheel', type: 'int', range: [1, 6], required: true },
          { id: 'pressure', label: 'Pressure', type: 'float', unit: 'bar', range: [0, 14], required: true },
        ],
      },
    ],
  },
];
