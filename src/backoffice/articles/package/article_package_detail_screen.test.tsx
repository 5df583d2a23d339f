/*
 * Drives the package screen against a demo server under fake timers, and checks both what is shown
 * and what is sent. Each test goes through open, which signs in and shows the same package;
 * replies, holds and faults set on the server decide how single calls end. What is sent is read
 * back as text, with lines parted by semicolons and each made of article id, quantity and
 * vehicles.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, settle, show, type, wait } from '@/kit/testing';

import { ArticlePackageDetailScreen } from './article_package_detail_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const TAXI = 4;
const isShown = (name: string | RegExp) => screen.queryAllByRole('button', { name }).length > 0;
/**
 * The package underneath can show the same name as the catalogue's list, so the last match is the
 * one pressed.
 */
const choose = (article: string) => fireEvent.press(screen.getAllByText(article).at(-1)!);
const sent = () => server.asked('Packages/setitems').map(({ params }) => params.productlist);

async function open(user = 'admin') {
  await server.signIn(user);
  await show(asRoute(ArticlePackageDetailScreen, { id: TAXI, name: 'Taxi safety' }));
  await wait(500);
}

test('a package that was never read can’t be changed; one that can’t be read again stays', async () => {
  // Set before open, because the first read happens there.
  server.reply('Packages/list', { success: false, msg: 'Busy' });
  await open();
  expect(screen.getByText('Loading failed')).toBeTruthy();
  expect(screen.getByText('Busy')).toBeTruthy();
  expect(isShown('Add')).toBe(false);
  server.reply('Packages/list', { rows: [{ id: 11, name: 'Badge', price: 4000, qty: 2, mode: 'P' }] });
  await press('Retry');
  expect(isShown('Add')).toBe(true);
  // This time there are lines from an earlier read, and they have to outlast the failure.
  server.reply('Packages/list', 'Busy', 503);
  await press('Refresh');
  expect(screen.getByText('Badge')).toBeTruthy();
});

test('a changed line, an added and a removed one each send the whole package, in its order', async () => {
  await open();
  await press(/^Abonnement suivi GPS/);
  type('Quantity', '6');
  // A blank count reads as one, hence the last 1 in "1,6,1" below.
  type('Vehicles', '');
  await press('Apply');
  await press('Add', /^Category: /);
  await press('Cancel');
  choose('Abonnement suivi GPS');
  await press('Add');
  expect(screen.getByText('This article is already in the package.')).toBeTruthy();
  await press('OK');
  choose('Abonnement caméra embarquée');
  type('Vehicles', '2');
  await press('Add');
  await press('Actions: Badge chauffeur RFID', 'Remove: Badge chauffeur RFID', 'Remove');
  // Article 1 keeps its place when changed, article 3 is put at the end, and the removal takes out
  // 11 alone.
  expect(sent()).toEqual([
    '4,1,0;10,1,0;11,2,0;8,1,0;1,6,1',
    '4,1,0;10,1,0;11,2,0;8,1,0;1,6,1;3,1,2',
    '4,1,0;10,1,0;8,1,0;1,6,1;3,1,2',
  ]);
});

test('what others changed since the package was opened stays', async () => {
  await open();
  const line = (id: number, qty: number) => ({ id, name: `Article ${id}`, price: 10, qty, mode: 'P' });
  // Differs from what was opened: article 4 now has a quantity of 7. The removal has to be applied
  // to these lines, not to those on screen.
  server.reply('Packages/list', { rows: [line(4, 7), line(11, 2), line(6, 1)] });
  await press('Actions: Badge chauffeur RFID', 'Remove: Badge chauffeur RFID', 'Remove');
  expect(sent()).toEqual(['4,7,0;6,1,0']);
});

test('a change whose answer was lost is found done', async () => {
  await open();
  server.demo.faults.calls['Packages/setitems'] = 'losing';
  await press(/^Boîtier GPS 4G/);
  type('Quantity', '9');
  await press('Apply');
  await wait(20_000);
  expect(screen.getByText('× 9')).toBeTruthy();
  // No OK means that no alert was raised, and no Apply that the editor has closed.
  expect([isShown('OK'), isShown('Apply')]).toEqual([false, false]);
});

test('a change shows at once and holds the next one back; refused, it is taken back', async () => {
  await open();
  // Keeps the answer back until answered() is called, so that the screen can be looked at in
  // between.
  const answered = server.hold('Packages/setitems');
  server.reply('Packages/setitems', { success: false });
  await press(/^Boîtier GPS 4G/);
  type('Quantity', '9');
  await press('Apply');
  expect(screen.getByText('× 9')).toBeTruthy();
  expect(button('Add')).toBeDisabled();
  // While busy, LineCard gets no press handler, so the line is no longer found as a button.
  expect(isShown(/^Boîtier GPS 4G/)).toBe(false);
  answered();
  await settle();
  await wait(500);
  expect(screen.getByText('Update Error')).toBeTruthy();
  await press('OK');
  // What was typed is still there, to be sent again.
  await press('Cancel');
  // The unsent quantity is gone because ended clears the sent lines and the loaded ones show
  // again.
  expect(screen.queryByText('× 9')).toBeNull();
  expect(button('Add')).toBeEnabled();
});

// Without the right, the lines get no edits and the page no onAdd, so neither cards nor buttons
// offer a change.
test('who has no right to change a package reads it', async () => {
  await open('comptable');
  expect(screen.getByText('Boîtier GPS 4G')).toBeTruthy();
  expect(isShown('Add') || isShown(/^Actions/) || isShown(/^Boîtier/)).toBe(false);
});
