import { CATEGORY_LABELS, getAlarmsByCategory, getAlarmTypeByCode } from './alarm_types';

test('every alarm type is found by its code and category', () => {
  const byCategory = getAlarmsByCategory();
  expect(Object.keys(byCategory)).toEqual(Object.keys(CATEGORY_LABELS));
  expect(Object.values(byCategory).map((types) => types.length)).toEqual([9, 11, 9, 15, 0, 10, 6, 1, 6]);
  expect(getAlarmTypeByCode(309)).toBeUndefined();
  expect(getAlarmTypeByCode(1014)?.name).toBe('Survitesse en zone');
});
