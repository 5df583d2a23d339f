import { appState } from '../app_state/index.fake';
import type { Installer } from './types';

jest.mock('expo-application', () => ({}));
jest.mock('expo-file-system', () => ({ File: class {} }));
jest.mock('expo-intent-launcher', () => ({ startActivityAsync: () => new Promise(() => {}) }));
const { installer } = jest.requireActual<{ installer: Installer }>('./index.ts');

test('an answer that never comes holds nobody back who has returned', async () => {
  const ended = jest.fn();
  void installer.install('file:///cache/new.apk').then(ended);
  appState.change('background');
  await new Promise(setImmediate);
  expect(ended).not.toHaveBeenCalled();
  appState.change('active');
  await new Promise(setImmediate);
  expect(ended).toHaveBeenCalled();
});
