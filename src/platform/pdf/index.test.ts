import type { MakePdf } from './types';

jest.mock('expo-print', () => ({ printToFileAsync: () => new Promise(() => {}) }));
const { makePdf } = jest.requireActual<{ makePdf: MakePdf }>('./index.ts');

test('a page that is never printed ends as a failure', async () => {
  jest.useFakeTimers();
  const made = expect(makePdf('<p>1</p>')).rejects.toThrow('Export failed');
  await jest.advanceTimersByTimeAsync(60_000);
  await made;
});
