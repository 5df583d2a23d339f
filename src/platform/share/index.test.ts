import { appState } from '../app_state/index.fake';
import type { ShareLocalFile } from './types';

const mockShare = jest.fn((uri: string) => new Promise(() => uri));
jest.mock('expo-sharing', () => ({ shareAsync: mockShare }));
const { shareLocalFile } = jest.requireActual<{ shareLocalFile: ShareLocalFile }>('./index.ts');

const share = (name: string, isWanted = true) =>
  shareLocalFile(`file:///${name}`, { filename: name, mimeType: 'text/csv' }, () => isWanted);
const shared = async () => {
  await new Promise(setImmediate);
  return mockShare.mock.calls.map(([uri]) => uri);
};

test('a sheet waits for the user and for the one before, though that never says that it has closed', async () => {
  appState.change('background');
  void share('a');
  void share('of whoever signed out', false);
  const last = share('b');
  expect(await shared()).toEqual([]);
  appState.change('active');
  expect(await shared()).toEqual(['file:///a']);
  for (const phase of ['background', 'active'] as const) appState.change(phase);
  expect(await shared()).toEqual(['file:///a', 'file:///b']);
  for (const phase of ['background', 'active'] as const) appState.change(phase);
  await last;
});
