/*
 * Takes a scan from a button press to its feedback. Each method ends in take, which looks up the
 * checkpoint and either records at once or parks the scan in asked until answer is called.
 * Recording goes through the shared record function, and the verdict it brings back becomes a
 * vibration and the feedback. Failed readings end in a toast instead.
 */
import { useEffect, useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { device } from '@/platform/device';

import type { Checkpoint, Verdict } from '../api/records';
import { matchCheckpoint } from '../checkpoints/judgement';
import { GuardScanner, ScanError } from '../scanner/guard_scanner';
import { record, type Scan } from './recording';

/** A scan that is recorded once the checkpoint's question has been answered. */
export interface AskedScan extends Scan {
  checkpoint: Checkpoint;
}

/** The phone's verdict on the scan just recorded; without a name it belongs to no checkpoint. */
export interface Feedback extends Verdict {
  name: string | null;
}

/**
 * The required other text catches codes that have no entry of their own.
 */
type Failures = Partial<Record<ScanError['code'], TextKey>> & { other: TextKey };
const QR_FAILURES: Failures = { UNAVAILABLE: 'Scanner unavailable on this phone', other: 'QR code could not be read' };
const NFC_FAILURES: Failures = {
  TIMEOUT: 'No tag detected',
  NFC_DISABLED: 'Turn on NFC in the phone settings',
  other: 'NFC tag could not be read',
};

/** Everything between the press of a scan button and what the guard is told of the scan. */
export function useScans(checkpoints: readonly Checkpoint[]) {
  const t = useT();
  const { toast } = useAppAlert();
  const [hasNfc, setHasNfc] = useState(false);
  const [readsTag, setReadsTag] = useState(false);
  const [asked, setAsked] = useState<AskedScan>();
  const [feedback, setFeedback] = useState<Feedback>();

  useEffect(() => {
    void GuardScanner.nfcState().then(({ supported }) => setHasNfc(supported));
    // Leaving the screen ends a tag reading that is still waiting.
    return () => GuardScanner.cancelNfc();
  }, []);

  async function save(scan: Scan, answer?: string) {
    setFeedback(undefined);
    const recorded = await record(scan, answer);
    // Null means nothing was recorded, so there is no verdict to show; the old one was already
    // cleared.
    if (!recorded) return;
    const { conformity, anomalies } = recorded.visit.pre;
    device.vibrate(conformity === 'OK' ? 60 : [0, 120, 80, 120]);
    setFeedback({ name: recorded.checkpointName, conformity, anomalies });
  }

  function take(scan: Scan) {
    // The match only decides whether to ask first. A code that fits no checkpoint is still
    // recorded.
    const { checkpoint } = matchCheckpoint(checkpoints, scan);
    if (checkpoint?.task) setAsked({ ...scan, checkpoint });
    else void save(scan);
  }

  function tell(failure: unknown, texts: Failures) {
    // Anything but a ScanError gets the general text, and a cancelled reading stays silent.
    const code = failure instanceof ScanError ? failure.code : 'ERROR';
    if (code !== 'CANCELLED') toast(t(texts[code] ?? texts.other), { type: 'error' });
  }

  return {
    hasNfc,
    readsTag,
    asked,
    feedback,
    hideFeedback: () => setFeedback(undefined),
    take,
    cancelNfc: () => GuardScanner.cancelNfc(),
    scanQr: () =>
      GuardScanner.scanQr().then(
        (code) => take({ method: 'QR', code }),
        (failure) => tell(failure, QR_FAILURES),
      ),
    readNfc() {
      setReadsTag(true);
      return GuardScanner.readNfc()
        .finally(() => setReadsTag(false))
        .then(
          (code) => take({ method: 'NFC', code }),
          (failure) => tell(failure, NFC_FAILURES),
        );
    },
    /** Undefined drops the scan. */
    answer(text?: string) {
      setAsked(undefined);
      // Here asked is still the scan of this render, although the state was just cleared. An empty
      // text counts as an answer; only undefined drops the scan.
      if (asked && text !== undefined) void save(asked, text);
    },
  };
}
