/*
 * Sends the two requests a channel accepts, a photo and a ten-second clip, through one function
 * driven by a table of texts and durations. A press marks its kind as running, the request goes
 * out, and either outcome becomes a title and a text for one alert. A clip then stays marked for
 * as long as it lasts.
 */
import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { failureInWords, MAY_BE_DONE } from '@/core/server/failure_texts';
import { gotNoAnswer } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { useRunning } from '@/core/state/running';
import { capturePhoto, captureShortVideo } from '@/fleet/api/cameras';

import { isTaken } from '../frame/unit_status';
import { expectUpload } from '../frame/uploads';

const KINDS = {
  photo: { send: capturePhoto, title: 'Photo', taken: 'Photo requested', failed: 'Capture failed', lasts: 0 },
  clip: {
    send: captureShortVideo,
    title: 'Recording',
    taken: 'Video 10s requested',
    failed: 'Recording failed',
    lasts: 10_000,
  },
} as const;

export type Captures = ReturnType<typeof useCaptures>;

/** Asks the unit for a snapshot or a clip of one channel, and tells what it answered. */
export function useCaptures(vindex: number, channel: number) {
  const t = useT();
  const { running, run } = useRunning<keyof typeof KINDS>();
  const ask = (kind: keyof typeof KINDS) =>
    void run(kind, async () => {
      const { send, title, taken, failed, lasts } = KINDS[kind];
      // Taken before the request, because it is asked after the await whether the outcome may
      // still be told; if not, both the alert and the clip's wait are skipped.
      const current = whileCurrent();
      expectUpload();
      const told = await send(vindex, channel).then(
        // A grid shows four pictures, and only one of them is taken.
        (answer) => [t(title), isTaken(answer) ? `${t(taken)} — CH${channel}` : t('Device Offline')] as const,
        (failure: unknown) => {
          // A refusal such as 403 is told as the kind's own failure text, while a request that may
          // have gone through is told as possibly done.
          const texts = { refused: failed, unreachable: failed };
          return [t('Error'), t(gotNoAnswer(failure) ? MAY_BE_DONE : failureInWords(failure, texts))] as const;
        },
      );
      if (!current()) return;
      Alert.alert(...told);
      // The kind counts as running until this promise ends, so a clip is blocked for 10,000 ms
      // after its alert is raised; a photo, with 0, is free at once.
      if (lasts) await new Promise((done) => setTimeout(done, lasts));
    });
  return {
    isCapturing: running.includes('photo'),
    isRecording: running.includes('clip'),
    handleCapture: () => ask('photo'),
    handleRecord: () => ask('clip'),
  };
}
