import { english } from '@/i18n/translator';

import { draftOf, lackOf, ruleOf, type RuleDraft } from './rule_draft';

test('a rule is checked in the order of its form, and only for what it uses', () => {
  const cases: [Partial<RuleDraft>, RegExp | undefined][] = [
    [{ rule_name: '  ' }, /^Rule Name \?$/],
    [{ rule_name: 'Night' }, /Type of Geofence and Trigger Alert are incompatibles/],
    [{ geo_type: 2, geo_distance: '1,5 km' }, /^WayPoint \?$/],
    [{ geo_id: ['4'], target_type: 3 }, /Groups and vehicles are not specified/],
    [{ target_list: ['101', '102'] }, /WayPoint perimeter \(Km\): Enter a number/],
    [{ geo_distance: '0' }, /too small/],
    [{ geo_distance: '1,5', speeding_tolerance: '75' }, undefined],
    [{ geo_direction: 1 }, /Tolerance \(%\): The number is too large/],
    [{ speeding_tolerance: '' }, undefined],
    [{ geo_type: 0, geo_distance: 'near' }, undefined],
    [{ dosms: true, sms2: ' ' }, /Mobile phone: This field is required/],
    [{ sms2: '12 Jean' }, /Mobile phone: Invalid phone number/],
    [{ sms2: '+237 677 41 20 58' }, undefined],
    [{ days: Array(7).fill(false) }, /Weekdays: This field is required/],
    [{ active: false }, undefined],
  ];
  let draft = draftOf();
  for (const [change, lack] of cases) {
    draft = { ...draft, ...change };
    const told = lackOf(draft, english);
    if (lack) expect(told).toMatch(lack);
    else expect(told).toBeUndefined();
  }
});

test('what the server keeps as 0 because it had no meaning opens as the default, not as a limit or a distance of 0', () => {
  const entering = { ...ruleOf(draftOf()), id: 5, max_speed: 0, geo_distance: 0, speeding_tolerance: 0 };
  expect(ruleOf(draftOf(entering))).toEqual({ ...entering, max_speed: -1, geo_distance: 1 });
  const inside = { ...entering, geo_direction: 1, max_speed: 55, geo_distance: 0.2 };
  expect(ruleOf(draftOf(inside))).toEqual(inside);
});
