/*
 * Runs `GuardScanner` against the fake NFC module under fake timers, and checks which code each
 * way of ending gives. The scanner and the fake keep their state at module level, so a reading
 * left open would spill into the next test.
 */
import { nfc } from '@/platform/nfc/index.fake';

import { GuardScanner, qrRequest, type ScanError } from './guard_scanner';

/**
 * Folds both outcomes into one string: the identifier when the scan succeeds, the error's code
 * when it fails.
 */
const code = (scan: Promise<unknown>) => scan.then(String, (error: ScanError) => error.code);

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(nfc, { has: { supported: true, enabled: true }, failing: false });
});
afterEach(() => jest.useRealTimers());

test('a tag is read once, and the reader is switched off however it ends', async () => {
  const first = code(GuardScanner.readNfc());
  expect(await code(GuardScanner.readNfc())).toBe('BUSY');
  nfc.hold('0a1b');
  expect(await first).toBe('0a1b');

  const late = code(GuardScanner.readNfc(5000));
  await jest.advanceTimersByTimeAsync(5000);
  expect(await late).toBe('TIMEOUT');

  const cancelled = code(GuardScanner.readNfc());
  GuardScanner.cancelNfc();
  expect(await cancelled).toBe('CANCELLED');
  // The cancellation may settle before the reader has been switched on, so the pending promises
  // get a turn to switch it off again.
  await jest.advanceTimersByTimeAsync(0);
  expect(nfc.watching()).toBe(0);
  expect(jest.getTimerCount()).toBe(0);
});

test('a phone that cannot read tags says why', async () => {
  nfc.has = { supported: true, enabled: false };
  expect(await code(GuardScanner.readNfc())).toBe('NFC_DISABLED');
  nfc.failing = true;
  expect(await GuardScanner.nfcState()).toEqual({ supported: false, enabled: false });
  expect(await code(GuardScanner.readNfc())).toBe('NO_NFC');
});

test('a code that shows again and again is taken once', async () => {
  const scan = GuardScanner.scanQr();
  const camera = qrRequest.get()!;
  camera.found('one');
  // By now the promise is settled and the request cleared, so this second code changes nothing.
  camera.found('two');
  expect(await scan).toBe('one');
  expect(qrRequest.get()).toBeUndefined();
});
