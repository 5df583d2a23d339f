/*
 * Describes the accessories of the driver's cab as data, with small functions where a value
 * depends on the vehicle. A property's read works its value out from a Moment, an action's does
 * returns the values that carryOut merges into the accessory's set, and an event's raised compares
 * the state before with the state after. The three work together through shared ids: an action
 * that is to change a property must return that property's id as the key. The two driver readers
 * take their properties, actions and events from one common block.
 */
import type { Model, Param, Property } from '../types';
import { asParam, badge, battery, becomes, driver, lowBattery, openDoor } from './readings';

/**
 * Gives an empty text while the engine is off, as does the badge below, so both change together
 * when the engine starts or stops.
 */
const who: Property = { id: 'driver', label: 'Driver', type: 'string', read: driver };
const card: Property = { id: 'badge', label: 'Badge', type: 'string', read: badge };
/**
 * The ids listed here decide what happening() copies from the state into the data of a report. The
 * badge is marked as required, the driver's name is not.
 */
const person = [asParam(card, { required: true }), asParam(who)];

/**
 * The omitted fields are those that each model states for itself when it spreads this block in.
 * Both readers share these arrays, so a change here reaches both.
 */
const reader: Omit<Model, 'model' | 'vendor' | 'category' | 'descript' | 'links'> = {
  properties: [who, card, { id: 'buzzer', label: 'Buzzer', type: 'string', writable: true, read: () => 'ON' }],
  actions: [
    {
      id: 'set_buzzer',
      label: 'Switch the buzzer',
      params: [{ id: 'buzzer', label: 'Buzzer', type: 'string', required: true, allowed: ['ON', 'OFF'], preset: 'ON' }],
      // The parameter has the same id as the buzzer property, so the given object can serve
      // unchanged as the new value.
      does: (given) => given,
    },
    {
      id: 'allow',
      label: 'Allow a badge',
      descript: 'The badge can start the engine from now on.',
      params: [{ id: 'badge', label: 'Badge', type: 'string', required: true, descript: 'As printed on its back' }],
    },
  ],
  events: [
    {
      id: 'driver_in',
      label: 'Driver identified',
      params: person,
      // Going from no badge to A, or from A straight to B, raises this; staying on A does not. In
      // the change from A to B there is no driver_out, because that event waits for an empty
      // badge.
      raised: (is, was) => is.badge !== '' && is.badge !== was.badge,
    },
    {
      id: 'driver_out',
      label: 'Driver gone',
      params: person,
      // By the time this is raised, the present badge and driver are empty, and happening() has
      // copied those blanks. It spreads this data last, so the earlier values replace them and the
      // report still tells who left.
      data: (_, was) => ({ badge: was.badge ?? '', driver: was.driver ?? '' }),
      raised: becomes('badge', ''),
    },
    { id: 'unknown_badge', label: 'Unknown badge', params: [asParam(card, { required: true })] },
  ],
};

/**
 * Reads as text, because the door_open and door_closed events compare with exactly these two
 * words. Changing a word here silences the event that waits for it.
 */
const door: Property = {
  id: 'door',
  label: 'Door',
  type: 'string',
  read: (moment) => (openDoor(moment) ? 'open' : 'closed'),
};

/**
 * Builds one input for each channel, so channel 3 becomes in3. The models' event on input 1 relies
 * on this way of forming ids.
 */
const input = (channel: string): Property => ({
  id: `in${channel}`,
  label: `Input ${channel}`,
  type: 'int',
  range: [0, 1],
  channel,
  // Input 1 follows the engine as 1 or 0, the other inputs stay at 0.
  read: (moment) => (channel === '1' ? Number(moment.state.engine) : 0),
});
/**
 * The ids out1 and out2 formed here are the keys that set_output and all_off write to.
 */
const output = (channel: string): Property => ({
  id: `out${channel}`,
  label: `Output ${channel}`,
  type: 'int',
  range: [0, 1],
  channel,
  writable: true,
  read: () => 0,
});
/**
 * Shared by set_output and pulse. The range from 1 to 2 matches the two outputs that the IO-4
 * lists.
 */
const line: Param = { id: 'output', label: 'Output', type: 'int', range: [1, 2], required: true, preset: 1 };

/**
 * An action marked unsendable is still listed, but affordances() shows it as not invokable and
 * execute() passes over it when it looks for a command.
 */
export const cabinModels: Model[] = [
  {
    model: 'KD-1',
    vendor: 'Identor',
    category: 'driver',
    links: ['1WIRE'],
    ...reader,
    descript: 'Contact key reader that tells who drives.',
  },
  {
    model: 'RC-5',
    vendor: 'Identor',
    category: 'rfid',
    links: ['RS485'],
    ...reader,
    descript: 'Card reader for driver badges, with a buzzer.',
  },
  {
    model: 'DS-M',
    vendor: 'Portavel',
    category: 'door',
    links: ['BLE', 'DIGITAL'],
    descript: 'Magnetic contact for cargo doors.',
    properties: [door, battery],
    actions: [],
    events: [
      { id: 'door_open', label: 'Door opened', params: [asParam(door)], raised: becomes('door', 'open') },
      { id: 'door_closed', label: 'Door closed', params: [asParam(door)], raised: becomes('door', 'closed') },
      lowBattery,
    ],
  },
  {
    model: 'IO-4',
    vendor: 'Brevo Instruments',
    category: 'io',
    links: ['RS485', 'CAN'],
    descript: 'Four inputs and two switched outputs, for a beacon, a lock or a pump.',
    properties: [
      ...['1', '2', '3', '4'].map(input),
      ...['1', '2'].map(output),
      { id: 'pulses', label: 'Pulses sent', type: 'int', read: () => 0 },
    ],
    actions: [
      {
        id: 'set_output',
        label: 'Switch an output',
        params: [line, { id: 'state', label: 'State', type: 'string', required: true, allowed: ['ON', 'OFF'] }],
        // The output's number becomes part of the key: output 2 with state ON gives out2 as 1. Any
        // state other than ON gives 0, and without a number output 1 is taken.
        does: ({ output: number = 1, state = '' }) => ({ [`out${number}`]: state === 'ON' ? 1 : 0 }),
      },
      {
        id: 'pulse',
        label: 'Send a pulse',
        descript: 'Closes an output for a moment.',
        params: [line, { id: 'duration', label: 'Duration', type: 'int', unit: 'ms', range: [50, 5000], preset: 500 }],
        // Counts on from the state before the action, taking a missing count as 0. Number() keeps
        // the plus an addition if the count is text, where 3 and 1 would otherwise join to 31.
        does: (_, { pulses = 0 }) => ({ pulses: Number(pulses) + 1 }),
      },
      { id: 'all_off', label: 'Switch all outputs off', does: () => ({ out1: 0, out2: 0 }) },
    ],
    events: [
      {
        id: 'input_changed',
        label: 'Input changed',
        channel: '1',
        params: [{ id: 'in1', label: 'Input 1', type: 'int', range: [0, 1], required: true }],
        // Raised in both directions: a starting engine takes in1 from 0 to 1, a stopping one back
        // to 0.
        raised: (is, was) => is.in1 !== was.in1,
      },
    ],
  },
  {
    model: 'VX-2',
    vendor: 'Ocularis Nord',
    category: 'camera',
    links: ['RS485', 'ETHERNET'],
    descript: 'Dashboard camera that takes a picture on request.',
    properties: [
      { id: 'recording', label: 'Recording', type: 'string', read: ({ state }) => (state.engine ? 'yes' : 'no') },
      { id: 'pictures', label: 'Pictures taken', type: 'int', read: () => 12 },
    ],
    actions: [
      {
        id: 'picture',
        label: 'Take a picture',
        params: [{ id: 'camera', label: 'Camera', type: 'int', range: [1, 2], preset: 1 }],
        // Adds to the count before the action, so the first picture after the initial 12 makes it
        // 13.
        does: (_, { pictures = 0 }) => ({ pictures: Number(pictures) + 1 }),
      },
      { id: 'restart', label: 'Restart the camera' },
      { id: 'format', label: 'Erase the card', unsendable: true },
    ],
    events: [
      { id: 'covered', label: 'Lens covered', params: [{ id: 'camera', label: 'Camera', type: 'int', range: [1, 2] }] },
    ],
  },
];
