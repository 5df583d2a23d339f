import type { PickedFile } from '@/platform/photo_picker/types';

import { uploadPaymentJustificatif } from '../api/papers';

/** A photo with the payment that it proves. */
export type Receipt = Parameters<typeof uploadPaymentJustificatif>[0];

export const receiptOf = ({ uri, name, type }: PickedFile, payment: Omit<Receipt, 'file'>): Receipt => ({
  ...payment,
  file: {
    uri,
    // The camera calls every photo alike.
    name: name.replace(/^photo(?=\.)/, `receipt_${payment.invoiceNumber}_${Date.now()}`),
    type: type || 'image/jpeg',
  },
});

/** Gives why it did not arrive; nothing when it did. */
export const sendReceipt = (receipt: Receipt): Promise<unknown> =>
  uploadPaymentJustificatif(receipt).then(
    () => undefined,
    (failure: unknown) => failure,
  );
