/*
 * Describes the fuel probes and the events that their levels raise. Percentages, litres and totals
 * come from the shared readings, so models that show the same figure for a vehicle agree with one
 * another. The events are declared once and each model lists those that suit it. Low level, refill
 * and drop depend on two successive states, while the level report has no condition and is sent at
 * regular times.
 */
import type { Action, Event, Model, Property } from '../types';
import { around, asParam, battery, burnt, fallsUnder, interval, level, litres, lowBattery, round } from './readings';

const percent: Property = { id: 'level', label: 'Fuel level', type: 'float', unit: '%', range: [0, 100], read: level };
/**
 * Has no range, since tank sizes differ, so the rows for clients carry null for both bounds.
 */
const volume: Property = { id: 'volume', label: 'Fuel volume', type: 'float', unit: 'L', read: litres };
/**
 * Only the level is required. The SL-10A has no volume property, and happening() leaves out a
 * parameter that the state does not hold, so its events simply come without litres.
 */
const figures = [asParam(percent, { required: true }), asParam(volume)];

const low: Event = {
  id: 'low_level',
  label: 'Low fuel',
  descript: 'The tank has fallen below 25 %.',
  params: figures,
  raised: fallsUnder('level', 25),
};
const refill: Event = {
  id: 'refill',
  label: 'Refill',
  descript: 'The level has risen by more than 10 % at once.',
  params: [...figures, { id: 'added', label: 'Added', type: 'float', unit: '%' }],
  // Rounded again after the subtraction, because differences of decimal fractions are not exact:
  // 0.3 minus 0.1 gives 0.19999999999999998.
  data: (is, was) => ({ added: round(Number(is.level) - Number(was.level)) }),
  // Compares two successive looks in percentage points, so what counts as at once depends on the
  // time between them. From 50 to 60 is not enough, from 50 to 61 is.
  raised: (is, was) => Number(is.level) - Number(was.level) > 10,
};
const drop: Event = {
  id: 'fuel_drop',
  label: 'Sudden drop',
  descript: 'More than 10 % have gone at once.',
  params: [...figures, { id: 'lost', label: 'Lost', type: 'float', unit: '%' }],
  // Subtracts the other way round from a refill, so the loss is positive: from 50 to 35 gives 15.
  data: (is, was) => ({ lost: round(Number(was.level) - Number(is.level)) }),
  // Independent of the low level event: a fall from 30 to 15 raises both on a model that lists
  // both.
  raised: (is, was) => Number(was.level) - Number(is.level) > 10,
};
/**
 * Without a raised function, raisedBy() passes over it. The regular mark makes reported() add it
 * on the hourly turns and at each look while the engine runs.
 */
const report: Event = { id: 'level_report', label: 'Level report', params: figures, regular: true };

const setInterval: Action = {
  id: 'set_interval',
  label: 'Set the reporting interval',
  params: [asParam(interval, { required: true, preset: 300 })],
  // Works unchanged because the parameter is made from the interval property and so keeps its id.
  does: (given) => given,
};
const calibrate: Action = {
  id: 'calibrate',
  label: 'Calibrate the probe',
  descript: 'Takes the present reading as the end of the scale.',
  params: [
    { id: 'point', label: 'Point', type: 'string', required: true, allowed: ['EMPTY', 'FULL'] },
    { id: 'note', label: 'Note', type: 'string', descript: 'Kept with the calibration' },
  ],
  // Keeps just the point, under the id of the calibrated property. The note still appears in the
  // data of the command happening, where carryOut puts all given values.
  does: ({ point = '' }) => ({ calibrated: point }),
};

export const fuelModels: Model[] = [
  {
    model: 'SL-200',
    vendor: 'Sondalis',
    category: 'fuel',
    links: ['BLE', 'RS485'],
    descript: 'Capacitive fuel level probe for tanks up to 2 m, with temperature compensation.',
    properties: [
      percent,
      volume,
      {
        id: 'temperature',
        label: 'Fuel temperature',
        type: 'float',
        unit: '°C',
        range: [-40, 85],
        // The centre is 6 degrees higher while the engine runs, and the value wavers by up to 1.5
        // about it for a chance between 0 and 1.
        read: (moment) => around(moment, moment.state.engine ? 34 : 28, 3, 75),
      },
      battery,
      interval,
      { id: 'calibrated', label: 'Last calibration', type: 'string', read: () => 'FULL' },
    ],
    actions: [
      setInterval,
      calibrate,
      { id: 'restart', label: 'Restart the probe', descript: 'Readings stop for some ten seconds.' },
      { id: 'read_table', label: 'Read the calibration table', unsendable: true },
    ],
    events: [report, low, refill, drop, lowBattery],
  },
  {
    model: 'SL-10A',
    vendor: 'Sondalis',
    category: 'fuel',
    links: ['ANALOG'],
    descript: 'Analog float sensor, 0 to 5 V.',
    properties: [
      percent,
      {
        id: 'voltage',
        label: 'Output',
        type: 'float',
        unit: 'V',
        range: [0, 5],
        channel: '1',
        // A straight line from 0.4 V when empty to 4.6 V when full, which stays inside the range
        // of 0 to 5. Half a tank gives 0.4 + 50 * 0.042 = 2.5 V.
        read: (moment) => round(0.4 + level(moment) * 0.042, 2),
      },
    ],
    actions: [],
    events: [low, drop],
  },
  {
    model: 'CF-4',
    vendor: 'Brevo Instruments',
    category: 'fuel',
    links: ['CAN'],
    descript: 'Contactless reader of the engine’s own fuel figures.',
    properties: [
      percent,
      volume,
      {
        id: 'rate',
        label: 'Consumption',
        type: 'float',
        unit: 'L/h',
        // Speed times thirst over 100 gives litres per hour if thirst is in litres per 100 km. At
        // 80 km/h and a thirst of 30 that is 24, plus 1.8 for the running engine, so 25.8. With
        // the engine off it is 0.
        read: (moment) => (moment.state.engine ? round(1.8 + (moment.state.speed * moment.vehicle.thirst) / 100) : 0),
      },
      { id: 'total', label: 'Fuel used in total', type: 'float', unit: 'L', read: burnt },
    ],
    actions: [{ id: 'reset_total', label: 'Reset the total', unsendable: true }],
    events: [report, low, refill],
  },
];
