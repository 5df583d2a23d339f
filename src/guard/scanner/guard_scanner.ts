import { createStore } from '@/core/state/store';
import { nfc } from '@/platform/nfc';

type ScanErrorCode = 'CANCELLED' | 'TIMEOUT' | 'NFC_DISABLED' | 'NO_NFC' | 'BUSY' | 'ERROR' | 'UNAVAILABLE';

export class ScanError extends Error {
  override name = 'ScanError';
  constructor(
    readonly code: ScanErrorCode,
    message: string,
  ) {
    super(message);
  }
}

/** The question that the `QrScanner` on screen answers. */
export const qrRequest = createStore<{ found: (code: string) => void; end: (error: ScanError) => void } | undefined>(
  undefined,
);

let endReading: ((error: ScanError) => void) | undefined;

/** Reads checkpoints. Whatever brings no code fails with a `ScanError`. */
export const GuardScanner = {
  nfcState: () => nfc.state().catch(() => ({ supported: false, enabled: false })),

  /** The first code before the camera; needs a `QrScanner` in the screen. */
  scanQr: () =>
    new Promise<string>((found, fail) => {
      qrRequest.get()?.end(new ScanError('CANCELLED', 'Another scan has begun'));
      const close = () => qrRequest.set(undefined);
      qrRequest.set({
        found(code) {
          close();
          found(code);
        },
        end(error) {
          close();
          fail(error);
        },
      });
    }),

  /** The identifier of the next tag held against the phone. */
  async readNfc(timeout = 30_000): Promise<string> {
    if (endReading) throw new ScanError('BUSY', 'A tag is being read');
    let stop = () => {};
    let over = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    try {
      return await new Promise<string>((found, fail) => {
        endReading = fail;
        timer = setTimeout(() => fail(new ScanError('TIMEOUT', 'No tag came')), timeout);
        watch(found).then((end) => {
          stop = end;
          // Cancelled while the reader was being switched on.
          if (over) end();
        }, fail);
      });
    } finally {
      endReading = undefined;
      over = true;
      clearTimeout(timer);
      stop();
    }
  },

  cancelNfc: () => endReading?.(new ScanError('CANCELLED', 'The reading was cancelled')),
};

async function watch(onTag: (identifier: string) => void) {
  const { supported, enabled } = await GuardScanner.nfcState();
  if (!supported) throw new ScanError('NO_NFC', 'This phone has no NFC reader');
  if (!enabled) throw new ScanError('NFC_DISABLED', 'NFC is switched off');
  return nfc.watch(onTag).catch((failure: unknown) => {
    throw new ScanError('ERROR', failure instanceof Error ? failure.message : 'Scan error');
  });
}
