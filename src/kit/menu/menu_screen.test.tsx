/*
 * Draws a menu with an entry that acts, one that leads nowhere and a hidden one, then checks what
 * a favourite launches and what the hearts store. The entries' actions write their labels into an
 * array, which stands for the launches.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { TextKey } from '@/core/i18n';

import { Look } from '../look/area_look';
import { settle, show } from '../testing';
import { getFavorites } from './favourites';
import { MenuScreen } from './menu_screen';

async function showMenu(favLaunch?: string) {
  const done: string[] = [];
  const entry = (label: TextKey) => ({ label, glyph: 'cog' as const, action: () => done.push(label) });
  await show(
    <Look value={{ accent: '#123456' }}>
      <MenuScreen
        title="Hotline"
        favourite="HotlineMenu"
        entryFavourites={{ name: 'Tracking', params: { favLaunch } }}
        sections={[
          { items: [entry('Trips'), { label: 'Repair', glyph: 'cog' }] },
          { title: 'Operator', items: [{ ...entry('Gateways'), hidden: true }] },
        ]}
      />
    </Look>,
  );
  // Still empty at this point: the launch waits for a timer, and the caller sees the same array
  // fill up later.
  return done;
}

beforeEach(() => {
  jest.useFakeTimers();
});

test.each([
  ['Trips', ['Trips']],
  ['Gateways', []],
  ['Unknown', []],
])('a favourite that names %s launches %j', async (label, launched) => {
  const done = await showMenu(label);
  act(() => jest.advanceTimersByTime(1000));
  expect(done).toEqual(launched);
});

test('hearts pin the menu and the entries that lead somewhere; hidden entries take their section with them', async () => {
  await showMenu();
  expect(screen.queryByText(/Gateways|Operator/i)).toBeNull();
  for (const heart of screen.getAllByRole('button', { name: /^Add to favorites/ })) fireEvent.press(heart);
  await settle();
  // The newest comes first, so the header's heart, pressed before that of Trips, is last. Trips
  // has no colour of its own and takes the area's accent.
  expect(await getFavorites()).toMatchObject([
    { route: 'Tracking', params: { favLaunch: 'Trips' }, color: '#123456' },
    { key: 'HotlineMenu', label: 'Hotline' },
  ]);
});
