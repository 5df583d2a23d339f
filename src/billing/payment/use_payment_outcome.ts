import { useAppAlert } from '@/core/dialogs/alerts';
import { fill, useT, type TextKey } from '@/core/i18n';
import { failureInWords, MAY_BE_DONE } from '@/core/server/failure_texts';
import { gotNoAnswer } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';

import { sendReceipt, type Receipt } from './receipt';

/** What went wrong after the payment was recorded, and the photo that belongs to it. */
interface Outcome {
  /** Which payment, where the user is elsewhere by now. */
  about?: string;
  notApplied?: unknown;
  notUploaded?: unknown;
  receipt?: Receipt;
}

/** Gives what tells how a payment went. The photo may exist nowhere else: one that did not arrive can be sent again. */
export function usePaymentOutcome() {
  const t = useT();
  const { custom, loading, hideLoading } = useAppAlert();
  const why = (text: TextKey, failure: unknown) =>
    failure ? fill(t(text), t(failureInWords(failure, { refused: 'Failed' }))) : '';

  return function tell({ about, notApplied, notUploaded, receipt }: Outcome) {
    const current = whileCurrent();
    const sendAgain = async () => {
      if (!receipt || !current()) return;
      loading(t('Uploading...'));
      const failure = await sendReceipt(receipt);
      if (!current()) return;
      hideLoading();
      tell({ about, notApplied, notUploaded: failure, receipt });
    };
    const isLost = gotNoAnswer(notUploaded);
    const problems = [
      why('Payment recorded but not applied: {0}', notApplied),
      !isLost && why('Payment recorded but receipt upload failed: {0}', notUploaded),
      isLost && !notApplied && t('Payment recorded.'),
      isLost && `${t('Receipt')}: ${t(MAY_BE_DONE)}`,
    ].filter(Boolean);
    custom({
      title: t('Invoices'),
      message: [about, ...(problems.length ? problems : [t('Payment recorded.')])].filter(Boolean).join('\n\n'),
      buttons: notUploaded
        ? [
            { text: t('Close'), style: 'cancel' },
            { text: t('Retry'), onPress: () => void sendAgain() },
          ]
        : [{ text: 'OK' }],
      dismissible: !notUploaded,
    });
  };
}
