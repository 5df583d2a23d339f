/*
 * Checks the way from a stored activity to the form's draft and back to the fields to be saved,
 * and which required fields are reported as missing.
 */
import type { EditedFeedback } from '../api/activities';
import { draftOf, fieldsOf, isTechnical, lacksOf } from './activity_draft';

/**
 * The action holds markup and an entity, so its plain text in the draft differs from what is
 * stored. Type 9 is missing from the list below, so only the activity itself can say that it is
 * technical.
 */
const opened: EditedFeedback = { clientid: 3, type: 9, vindex: 41, category: 2, action: '<b>Pose</b> d&#39;un GPS' };
const types = [
  { id: 1, typename: 'Visit', category: 3, amount: 0 },
  { id: 2, typename: 'Repair', category: 2, amount: 0 },
];

test('an activity that is saved as it was opened changes in nothing, also when its type is no longer listed', () => {
  const technical = isTechnical(9, types, opened);
  const { category, ...stored } = opened;
  expect(category).toBe(2);
  expect(fieldsOf(draftOf(opened), technical, opened)).toEqual(stored);
  expect(fieldsOf({ ...draftOf(opened), action: ' Dépose ' }, technical, opened).action).toBe('Dépose');
});

test('only technical activities name a vehicle', () => {
  const draft = { ...draftOf(opened), type: 1 };
  expect(fieldsOf(draft, isTechnical(1, types, opened), opened).vindex).toBe(-1);
  expect(isTechnical(9, types)).toBe(false);
});

test('a form says what it lacks', () => {
  expect(lacksOf({ ...draftOf(), action: ' ' }, true, true)).toEqual([
    ...['Customer', 'Reason', 'Vehicle', 'Action', 'Report'],
  ]);
  // An opened activity may lack its customer, and no report is asked of it.
  expect(lacksOf(draftOf({ ...opened, clientid: 0 }), true, false)).toEqual([]);
});
