/*
 * Tests the bonus pages and the bonus card against a demo server, mostly by what is on the screen
 * and which calls were made. Answers are held back to see what happens before they come, and
 * replies are replaced to bring about refusals, odd values and empty months. The last test calls
 * the plain functions for item lines and shares directly.
 */
import { NavigationContainer } from '@react-navigation/native';
import { screen } from '@testing-library/react-native';

import { config } from '@/config';
import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { PerformanceBonusCard } from '../shared/bonus_card';
import { addMonths, monthCaption, thisMonth } from '../shared/months';
import { itemLines } from './item_rows';
import { PerformanceBonusScreen } from './performance_bonus_screen';
import { shareOf } from './rule_rows';

const server = useDemoServer();
// Time stands still unless a test moves it, so the waits below take no real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The parameters of each call of that name so far, oldest first, so at(-1) is the latest.
 */
const asked = (name: string) => server.asked(`PerformanceBonus/${name}`).map(({ params }) => params);

/**
 * Without parameters the screen shows the team, with an employeeId that employee. Replies and
 * holds that the first load should meet must be set up before this.
 */
async function open(params?: object) {
  const { accid, subid } = await server.signIn();
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid) });
  await show(<SignedIn>{asRoute(PerformanceBonusScreen, params)}</SignedIn>);
  await wait(500);
}

test('what goes with a bonus is asked for once the bonus is there; the history always ends this month', async () => {
  // Held before the page opens, so the first bonus stays unanswered until release.
  const release = server.hold('PerformanceBonus/compute');
  await open({ employeeId: 10 });
  expect(asked('compute')).toHaveLength(1);
  const further = () => ['revenue', 'items', 'history'].map((name) => asked(name).length);
  expect(further()).toEqual([0, 0, 0]);
  release();
  await wait(500);
  expect(further()).toEqual([1, 1, 1]);
  await press('Previous month', 'Previous month');
  // The button was pressed twice, so the page shows two months ago, while the history must still
  // end with the present month.
  const [now, shown] = [thisMonth(), addMonths(thisMonth(), -2)];
  expect(asked('items').at(-1)).toMatchObject({ month: String(shown.month), year: String(shown.year) });
  const first = addMonths(now, -8);
  expect(asked('history').at(-1)).toMatchObject({
    month_from: String(first.month),
    year_from: String(first.year),
    month_to: String(now.month),
    year_to: String(now.year),
  });
});

test('no month shows the figures of another', async () => {
  // The id and the bonus come as strings and the name as null: the page must still show the row,
  // under a name made from the id.
  server.reply('PerformanceBonus/summary', {
    grand_total: 77_000,
    rows: [{ employee_id: '9', fullname: null, total_bonus: '7' }],
  });
  await open();
  // The dot stands for any one character, as the separator of thousands depends on the format.
  expect(screen.getByText(/77.000/)).toBeTruthy();
  expect(screen.getByText('Employee #9')).toBeTruthy();
  // With the next month held back, whatever is still on the screen could only be left over from
  // the month before.
  const release = server.hold('PerformanceBonus/summary');
  await press('Next month');
  expect(screen.getByText(monthCaption(addMonths(thisMonth(), 1)))).toBeTruthy();
  expect(screen.queryByText(/77.000/)).toBeNull();
  expect(screen.queryByText('Employee #9')).toBeNull();
  release();
  await wait(500);
});

test('who is not found is no month without bonuses', async () => {
  server.reply('PerformanceBonus/summary', { rows: [{ employee_id: 9, fullname: 'Nadège Owona', total_bonus: 7 }] });
  await open();
  // Small letters and a space at the end must not keep the name from being found.
  type('Search employee', 'nadège ');
  expect(screen.getByText('Nadège Owona')).toBeTruthy();
  type('Search employee', 'zoé');
  expect(screen.queryByText('Nadège Owona')).toBeNull();
  // The month has a bonus, only nobody of that name, so the text for an empty month would be
  // untrue.
  expect(screen.queryByText('No bonus for this period')).toBeNull();
  expect(screen.getByText('No records')).toBeTruthy();
});

test('recomputing tells its outcome, and reads the month again whatever that was', async () => {
  await open();
  server.reply('PerformanceBonus/recompute_all', { success: false, message: 'The month is closed.' });
  await press('Recompute', 'Recompute');
  expect(screen.getByText('The month is closed.')).toBeTruthy();
  // Once at opening and once after the refusal, as the server may have changed something all the
  // same.
  expect(asked('summary')).toHaveLength(2);
  server.reply('PerformanceBonus/recompute_all', { success: true });
  // OK closes the notice of the refusal, the first Recompute is the button of the page and the
  // second accepts the question.
  await press('OK', 'Recompute', 'Recompute');
  // The reply names no figures, and they are told as 0.
  expect(screen.getByText('0 employees · 0 FCFA')).toBeTruthy();
  expect(asked('summary')).toHaveLength(3);
});

test.each([
  // account, sub-user, partner, what the card shows
  [100, -1, 0, undefined],
  [100, 8, 0, undefined],
  [56, 8, 1, 'My performance bonus'],
  [56, -1, 1, 'Team performance bonus'],
  [config.operatorAccountId, 8, 0, 'My performance bonus'],
  [config.operatorAccountId, 0, 0, 'Team performance bonus'],
])('the card for account %d, sub-user %d, partner %d', async (accid, subid, partner, title) => {
  await server.signIn();
  // One row serves both replies; which of them is asked for depends on the sub-user.
  const rows = [{ rule_type: 'quality', bonus_amount: 0 }];
  server.reply('PerformanceBonus/compute', { rows, total: 1234 });
  server.reply('PerformanceBonus/summary', { rows, grand_total: 1234 });
  const SignedIn = signedIn({ accid, subid, partner });
  await show(
    <SignedIn>
      <NavigationContainer>
        <PerformanceBonusCard />
      </NavigationContainer>
    </SignedIn>,
  );
  // Without a card nothing is found and this is undefined, just as the first two cases expect.
  expect(screen.queryByText(/performance bonus/)?.props.children).toBe(title);
  // Who gets no card must not cause a request either.
  if (!title) return expect(server.asked('PerformanceBonus')).toEqual([]);
  expect(screen.getByText(/1.234/)).toBeTruthy();
  // A sub-user above 0 sees their own bonus, 0 and -1 see the team's.
  const below = subid > 0 ? 'No bonus this month yet' : '1 employee with a bonus';
  expect(screen.getByText(below)).toBeTruthy();
});

test('items stand under their kind, in the order of its first; a part of nothing counts whole', () => {
  const item = (rule_type: string, amount: number) =>
    ({ rule_type, amount, rule_label: '', label: '', sublabel: '', date: '', base: 0 }) as const;
  expect(itemLines([item('works', 5), item('manual', 1), item('works', 7)]).map(({ rule }) => rule)).toEqual([
    'works',
    'works',
    'works',
    'manual',
    'manual',
  ]);
  // The heading carries the sum of its items, 5 + 7 = 12.
  expect(itemLines([item('works', 5), item('works', 7)])[0]).toEqual({ rule: 'works', total: 12 });
  // A total of 0 is divided by as if it were 1, so 7 gives 700. One of 8 is 12.5, rounded up to
  // 13.
  expect([shareOf(7, 0), shareOf(1, 8)]).toEqual([700, 13]);
});
