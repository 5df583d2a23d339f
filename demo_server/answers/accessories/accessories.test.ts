/*
 * Drives the accessories plug-in from outside, with requests to the demo server like those of a
 * browser, and judges it by the replies and by what it logs. A test signs somebody in with `open`,
 * changes something by POST and then reads instances, events or the rule log. Time moves only when
 * a test adds to `clock.now`, which is how pauses between runs are checked without waiting. Many
 * expectations lean on the demonstration's own vehicles, such as 101, which is connected, and 103,
 * which is silent.
 */
import { NOW, start } from '../../testing';
import { packageOf } from '.';

type Row = Record<string, string | number | boolean | Record<string, unknown>>;
/**
 * One shape for the replies to all tasks, so a test may read only the fields that its task fills.
 */
type Reply = { success: boolean; msg: string; id: number; known: boolean; driver: string; rows: Row[] };

function open(user = 'demo', now = NOW) {
  const { demo, clock, own } = start(user, now);
  const send =
    (method: 'GET' | 'POST') =>
    (task: string, more: Record<string, string | number> = {}) => {
      // `more` comes last so that a test can replace any of these, as the last one does with
      // `package`.
      const asked = { ...own, plug: 'IoTManager', package: 'iotmanager.iot', task, ...more };
      // A request carries text only, so numbers such as vindex are turned into strings here.
      const params = Object.fromEntries(Object.entries(asked).map(([name, value]) => [name, String(value)]));
      return demo.answer({ method, path: '/Helper', params }).body as Reply;
    };
  const [read, write] = [send('GET'), send('POST')];
  const instance = (key: string) => read('instances').rows.find((row) => row.key === key);
  // Cuts the log down to pairs of rule and outcome; with a count of 1 that is the latest run.
  const lastRuns = (count: number) =>
    read('rule_log', { limit: count }).rows.map(({ rule_id, outcome }) => [rule_id, outcome]);
  return { demo, clock, read, write, instance, lastRuns };
}

const done = { success: true, msg: '' };

describe('an automation rule', () => {
  it('fires when a simulated accessory reports what it waits for, then pauses, and only then fires again', () => {
    const { clock, write, lastRuns } = open();
    // The reply to sim_create carries the new accessory's key in `msg`.
    const key = write('sim_create', { vindex: 101, model: 'SL-200' }).msg;
    const rule = {
      label: 'Nearly empty',
      vindex: 101,
      event_id: 'low_level',
      cond_expr: 'level < 10',
      min_interval: 60,
    };
    const { id } = write('rule_save', rule);
    const emit = (level: number) => write('sim_emit', { key, event: 'low_level', data: `level=${level}` });

    // Level 9 meets the condition and nothing ran before, so the rule runs. Half a minute later it
    // is held back, and at exactly 60 seconds it runs again: the limit itself is enough, and the
    // throttled attempt didn't start the pause anew.
    expect(emit(9)).toMatchObject(done);
    expect(lastRuns(1)).toEqual([[id, 'EXECUTED']]);
    clock.now += 30_000;
    emit(8);
    expect(lastRuns(1)).toEqual([[id, 'THROTTLED']]);
    clock.now += 30_000;
    emit(7);
    expect(lastRuns(1)).toEqual([[id, 'EXECUTED']]);
    clock.now += 60_000;
    // Another full minute has passed, so the pause can't be what stops the rule at 12; only the
    // condition can.
    emit(12);
    expect(lastRuns(2)).not.toContainEqual([id, 'THROTTLED']);
  });

  // What would reach a real device is merely a DRY_RUN when a simulated accessory sets it off, yet
  // its parameters are still checked: output 7 fails. An SMS does go out, provided that it has a
  // recipient.
  it.each([
    ['DEVICE_COMMAND', 'command=ENGINE\nvalue=OFF', 'DRY_RUN'],
    ['IOT_ACTION', 'action=pulse\ndeviceId=106.box\np_output=2', 'DRY_RUN'],
    ['IOT_ACTION', 'action=pulse\ndeviceId=106.box\np_output=7', 'FAILED'],
    ['SMS', 'text=Open', 'FAILED'],
    ['SMS', 'to=+237671000100\ntext=Open', 'EXECUTED'],
  ])('%s from a simulated accessory, %j: %s', (action, params, outcome) => {
    const { write, lastRuns, instance } = open();
    const key = write('sim_create', { vindex: 106, model: 'DS-M' }).msg;
    const { id } = write('rule_save', { label: 'Door', event_id: 'door_open', action, params });
    // No event is sent by hand: changing the property has to raise the door_open that the rule
    // waits for.
    write('sim_set', { key, property: 'door', value: 'open' });
    expect(lastRuns(1)).toEqual([[id, outcome]]);
    // The real box has counted no pulse, which shows that the dry run stopped short of it.
    expect(instance('106.box')).toMatchObject({ state: { pulses: 0 } });
  });

  it('with a condition that nobody could evaluate is not taken', () => {
    const reply = open().write('rule_save', { label: 'Low', cond_expr: 'level is low' });
    // The refusal has to show an example of a condition that would work.
    expect(reply).toMatchObject({ success: false, msg: expect.stringContaining('level < 10') });
  });
});

it('a command acts once for each time that it arrives, and is heard on the bus', () => {
  const { read, write, instance } = open();
  // Two equal requests must not be taken for one, so the counter is expected at 2.
  const pulse = () => write('invoke', { key: '106.box', action: 'pulse', params: 'output=1' });
  expect([pulse(), pulse()]).toMatchObject([done, done]);
  expect(instance('106.box')).toMatchObject({ state: { pulses: 2 } });
  const heard = read('events', { vindex: 106 }).rows.filter((row) => row.event_id === 'command');
  // An array has to match in length too, so exactly two commands were heard. The output arrives as
  // the number 1 although it was sent as text.
  expect(heard).toMatchObject([{ data: { action: 'pulse', output: 1 } }, { data: { action: 'pulse' } }]);
});

it.each([
  ['an offline accessory', '103.load', 'tare', ''],
  ['an action without a command', '108.tank', 'reset_total', ''],
  ['a missing parameter', '106.box', 'pulse', ''],
  ['a value that is not allowed', '106.box', 'set_output', 'output=1\nstate=MAYBE'],
  ['a number out of bounds', '106.box', 'set_output', 'output=9\nstate=ON'],
])('nothing is sent for %s', (_, key, action, params) => {
  const { read, write } = open();
  expect(write('invoke', { key, action, params })).toMatchObject({ success: false, msg: expect.any(String) });
  // A refusal alone isn't enough; the bus must not have heard a command either.
  expect(read('events').rows.some((row) => row.event_id === 'command')).toBe(false);
});

it('the past is the same whenever it is first asked for', () => {
  const [early, late] = [open(), open()];
  // Only one of the two is asked before the hour passes. If the past were made up at the first
  // question, their rows would differ afterwards.
  early.read('events');
  for (const { clock } of [early, late]) clock.now += 3_600_000;
  const past = late.read('events').rows;
  expect(past).toHaveLength(200);
  expect(early.read('events').rows).toEqual(past);
  expect(early.read('rule_log')).toEqual(late.read('rule_log'));
});

it('a partner works on its client’s accessories; others see and change only what they may', () => {
  const partner = open('partner');
  const client = { client_userid: 100 };
  // Each vehicle counts once, however many accessories it has.
  const vehicles = (rows: Row[]) => [...new Set(rows.map(({ vindex }) => vindex))];
  expect(partner.read('iot_clients').rows).toContainEqual({ userid: 100, client: 'Demo Fleet', vehicules: 60 });
  expect(partner.write('sim_create', { ...client, vindex: 101, model: 'KD-1' }).msg).toBe('101.sim-1');
  expect(vehicles(partner.read('instances', client).rows)).toContain(101);
  // Without client_userid the partner sees its own accessories, so the client's vehicle must be
  // absent.
  expect(vehicles(partner.read('instances').rows)).not.toContain(101);
  expect(partner.read('instances', { client_userid: 500 }).success).toBe(false);

  const assistant = open('assistant');
  const [seen, all] = [assistant, open()].map(({ read }) => vehicles(read('instances').rows).length);
  // Should the second count be missing, 0 makes the test fail, since nothing is less than that.
  expect(seen).toBeLessThan(all ?? 0);
  expect(assistant.write('rule_delete', { id: 1 }).success).toBe(false);
});

it('only a tracker that is connected tells what it can carry', () => {
  const { read } = open();
  const all = read('catalog').rows.length;
  const [taxi, silent] = [101, 103].map((vindex) => read('compatible', { vindex }));
  // A silent tracker can't say what it carries, so the whole catalogue is offered for it and its
  // driver stays empty.
  expect([taxi?.known, silent?.known, silent?.rows.length]).toEqual([true, false, all]);
  expect([taxi?.driver, silent?.driver]).toEqual(['DV-4', '']);
  expect(taxi?.rows.length).toBeLessThan(all);
});

it('answers under one name of its package, and the other one is unknown rather than refused', () => {
  const { demo, read } = open();
  packageOf(demo.world).name = 'fuelmanager.iot';
  // The cast to Reply hides that an unknown name is answered with plain text, hence the look at
  // the type.
  expect(typeof read('catalog')).toBe('string');
  expect(read('catalog', { package: 'fuelmanager.iot' }).success).toBe(true);
});
