import { wsManager } from '@/core/socket/socket';

import { LiveVehicle } from './live_vehicle';

const say = (verb: string, ...fields: (string | number | object)[]) => {
  const texts = fields.map((field) => (typeof field === 'object' ? JSON.stringify(field) : String(field)));
  wsManager.dispatch(verb, [verb, ...texts], '');
};

let live: LiveVehicle;
let stop: () => void;
beforeEach(() => {
  live = new LiveVehicle(101);
  stop = live.listen('AB 123 CD');
  live.read({ vindex: 101, lt: 4, lg: 9, spe: 50, sdt: '12:00', alm: 1, pw: { ou1: 1, dist: 3, sat: 1 } });
});
afterEach(() => stop());

test('messages change what they tell about, and only the followed vehicle', () => {
  say('POSITION', 102, { lt: 5, lg: 9, spe: 99 });
  say('POSITION', 101, { lt: 4.001, lg: 9, spe: 0, spcss: '', dt: '2026-03-02 12:01:00' });
  expect(live.state.get().vehicle).toMatchObject({ lt: 4.001, spe: 0, sdt: '2026-03-02 12:01:00', pw: { ou1: 1 } });
  say('TRACKING', 101, { lat: 4.002, lng: 9, lt: 0, lg: 0, drv: 'Awa', pw: { dist: 3.26 } });
  // Without the immobiliser's state its button would offer to cut an engine that is cut.
  expect(live.state.get().vehicle).toMatchObject({ lt: 4.002, drv: 'Awa', spe: 0 });
  expect(live.state.get().vehicle?.pw).toEqual({ ou1: 1, dist: 3.26 });
  expect(live.state.get().target).toEqual({ latitude: 4.002, longitude: 9 });
  expect(live.state.get().log.map(({ kind, detail }) => `${kind} ${detail}`)).toEqual([
    'TRK 0 km/h • dist=3.3 km',
    'POS 0 km/h • ',
  ]);
  stop();
  say('POSITION', 101, { lt: 7, lg: 9 });
  expect(live.state.get().vehicle?.lt).not.toBe(7);
});

test('a standing vehicle adds nothing to its trail, though the map is brought back to it', () => {
  const before = live.state.get();
  live.read({ vindex: 101, lt: 4.000005, lg: 9.000005 });
  const after = live.state.get();
  expect([before.trail.shown, after.trail.shown]).toEqual([1, 1]);
  expect(after.target).not.toBe(before.target);
  say('POSITION', 101, { lt: 4.1, lg: 9 });
  expect(live.state.get().trail.shown).toBe(2);
});

test('alarms are known by the name, blanks aside, and only the newest five messages are kept', () => {
  const alarm = (tag: string) => say('ALARM', 301, tag, '', 'Avenue X', 82);
  alarm('AB123CD');
  alarm('AB 999 CD');
  expect(live.state.get().vehicle?.alm).toBe(2);
  expect(live.state.get().log.map(({ detail }) => detail)).toEqual(['301 • Avenue X • 82 km/h']);
  for (let speed = 1; speed < 7; speed++) say('POSITION', 101, { spe: speed, loc: 'Rue' });
  expect(live.state.get().log.map(({ detail }) => detail.slice(0, 6))).toEqual(
    [6, 5, 4, 3, 2].map((speed) => `${speed} km/h`),
  );
});
