/*
 * Checks the way from a schedule to its draft and back, and what keeps a draft from being saved.
 * Small changes are laid over the draft of TYPED, whose values no picker offers, or over that of a
 * new schedule.
 */
import { readMailReport } from '../../api/mail_reports';
import { draftOf, lackOf, scheduleOf } from './schedule_draft';

/**
 * Summary has its extrafields in another order than TYPED, so a rename that took them from the
 * type again would be noticed.
 */
const TYPES = [
  { class: 'Summary', name: '', extrafields: 'stperiod,mode', glyph: 0 },
  { class: 'DriversScores', name: '', extrafields: 'month,year', glyph: 0 },
];

const TYPED = readMailReport({
  id: 5,
  name: 'Trips',
  class: 'Summary',
  repeated: 28,
  format: 'xlsx',
  time: '07:30:00',
  lang: 'de',
  maillist: 'anna@fleet.example, ben@fleet.example',
  active: '1',
  datasource: 'V',
  plugin: 'extra',
  extrafields: 'mode,stperiod',
  extraParam0: '2',
  extraParam1: '30',
});

test('renaming a schedule of typed addresses keeps them, and all that no picker offers', () => {
  const draft = { ...draftOf(TYPED), name: ' Tours ' };
  expect(lackOf(draft, TYPED)).toBeUndefined();
  expect(scheduleOf(draft, TYPES, TYPED)).toEqual({ ...TYPED, name: 'Tours' });
});

test('a picked list takes the place of the addresses', () => {
  expect(scheduleOf({ ...draftOf(TYPED), lists: [3, 5] }, TYPES, TYPED).maillist).toBe('3,5,');
});

test.each([
  ['DriversScores', 'D', 'month,year'],
  ['FleetStatus', 'V', ''],
  ['NotInTheCatalogue', 'V', ''],
])('as %s it has the source %s and nothing of its former report', (cls, datasource, extrafields) => {
  // The 2 and 30 of TYPED must give way to ten empty texts.
  const own = { class: cls, datasource, extrafields, plugin: '', extraParams: Array(10).fill('') };
  expect(scheduleOf({ ...draftOf(TYPED), cls }, TYPES, TYPED)).toMatchObject(own);
  // Without a listed row its class is undefined, which differs from cls, so the same fields are
  // filled in.
  expect(scheduleOf({ ...draftOf(), cls }, TYPES)).toMatchObject(own);
});

test.each([
  [{ name: ' ' }, 'A name is required.'],
  [{ name: 'Day' }, 'Pick a report type.'],
  [{ name: 'Day', cls: 'Summary' }, 'Pick at least one mailing list, otherwise the report is sent to nobody.'],
])('a new schedule with %j lacks: %s', (typed, lack) => expect(lackOf({ ...draftOf(), ...typed })).toBe(lack));
