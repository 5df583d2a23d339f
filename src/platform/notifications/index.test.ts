import { askInTurn } from '../permissions/in_turn';
import type { LocalNotifications } from './types';

let mockAllowed = false;
/** Questions that stand before the user now; Android takes one at a time. */
let mockOpen = 0;
const mockAsk = jest.fn(async () => {
  if (++mockOpen > 1) await new Promise(() => {});
  await new Promise(setImmediate);
  mockOpen--;
  return { granted: mockAllowed };
});
jest.mock('expo-notifications', () => ({
  AndroidImportance: {},
  AndroidNotificationPriority: {},
  AndroidNotificationVisibility: {},
  setNotificationHandler() {},
  getPermissionsAsync: async () => ({ granted: mockAllowed }),
  requestPermissionsAsync: mockAsk,
}));
const { notifications } = jest.requireActual<{ notifications: LocalNotifications }>('./index.ts');

test('the user is asked once, though several ask at the start, and alone', async () => {
  const answers = [notifications.askPermission(), askInTurn(mockAsk), notifications.askPermission()];
  expect(await Promise.all(answers)).toEqual([false, { granted: false }, false]);
  expect(mockAsk).toHaveBeenCalledTimes(2);

  mockAllowed = true;
  expect(await notifications.askPermission()).toBe(true);
  expect(mockAsk).toHaveBeenCalledTimes(2);
});
