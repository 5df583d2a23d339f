/*
 * Checks the way between a stored alert rule and its draft: what is trimmed or dropped, which lack
 * is named first, and when a stored phone number passes unchanged. Cases start from the blank
 * draft and override only the fields they are about.
 */
import { alarmSummary, draftOf, lackOf, ruleOf } from './rule_draft';

test('media go only with alarms that the rule still watches', () => {
  // 56 is among the media but not among the alarms, so only 34 is kept.
  const draft = { ...draftOf(), name: ' Eyes ', alarms: ['12', '34'], media: ['56', '34'], sms2: ' 237 ', lists: [3] };
  expect(ruleOf(draft)).toEqual({
    id: 0,
    name: 'Eyes',
    list: '12,34,',
    medialist: '34,',
    sms1: '',
    sms2: '237',
    sms3: '',
    vlist: '',
    maillist: '3,',
    active: 1,
  });
});

// Up to the fifth row, each one mends the lack named in the row before. The last rule is switched
// off, so neither the missing vehicle nor the word in sms3 counts.
test.each([
  [{ name: ' ' }, 'A name is required.'],
  [{ name: 'SOS' }, 'Pick at least one alarm.'],
  [{ name: 'SOS', alarms: ['307'], sms1: ' ' }, 'Give at least one phone number or one mailing list.'],
  [{ name: 'SOS', alarms: ['307'], lists: [3] }, 'Please select at least one vehicle'],
  [{ name: 'SOS', alarms: ['307'], lists: [3], vehicles: [7] }, undefined],
  [{ name: 'SOS', alarms: ['307'], sms3: '12 Jean', vehicles: [7] }, 'Invalid phone number.'],
  [{ name: 'SOS', alarms: ['307'], sms3: '677-41-20-58', vehicles: [7] }, undefined],
  [{ name: 'SOS', alarms: ['307'], sms3: 'ecole', active: false }, undefined],
])('a rule with %j lacks: %s', (typed, lack) => expect(lackOf({ ...draftOf(), ...typed })).toBe(lack));

test.each([
  ['8080', undefined],
  ['677412058, 699305471', undefined],
  ['677412058 699305471', undefined],
  ['12 Jean', 'Invalid phone number.'],
])('a stored rule for %j can be saved under another name: %s', (sms1, lack) => {
  const stored = { ...ruleOf({ ...draftOf(), name: 'SOS', alarms: ['307'], vehicles: [7] }), id: 31, sms1 };
  const renamed = { ...draftOf(stored), name: 'Emergencies' };
  expect(lackOf(renamed, stored)).toBe(lack);
  expect(ruleOf(renamed).sms1).toBe(sms1);
  // One more digit makes it a changed number, which no longer passes as the stored one: 8080
  // becomes 80809 and is refused.
  expect(lackOf({ ...renamed, sms1: `${sms1}9` }, stored)).toBe('Invalid phone number.');
});

test.each([
  ['1,2,3,4,', 'SOS · 2 · 3 · 4'],
  ['1, 2,3,4,5,6,', 'SOS · 2 · 3 · 4 +2'],
])('the alarms %s read as %s', (list, summary) => {
  expect(alarmSummary({ ...ruleOf(draftOf()), list }, [{ value: '1', name: 'SOS' }])).toBe(summary);
});
