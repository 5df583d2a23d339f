import { requestAlert } from '@/core/dialogs/alert_requests';
import { useT } from '@/core/i18n';
import { report } from '@/core/report';
import { failureInWords } from '@/core/server/failure_texts';
import { whileCurrent } from '@/core/state/current';
import { useRunning } from '@/core/state/running';
import type { PickedFile } from '@/platform/photo_picker/types';

import { isTooLarge, uploadChatMedia } from '../api/chat_upload';
import type { ConversationKey } from '../chat/records';
import { sendMediaMessage } from '../chat/sending';

/** Sends files to one conversation, whatever the user looks at by the time that they have been uploaded. */
export function useFileSending(conversation: ConversationKey) {
  const t = useT();
  const { running, run } = useRunning<PickedFile>();

  const send = (file: PickedFile) => {
    const current = whileCurrent();
    void run(file, async () => {
      try {
        const message = await uploadChatMedia(file, conversation);
        if (current()) sendMediaMessage(conversation, message);
      } catch (failure) {
        report('file', failure);
        if (current()) tell(failure, file);
      }
    });
  };
  const tell = (failure: unknown, file: PickedFile) => {
    const retry = { text: t('Retry'), onPress: () => send(file) };
    requestAlert({
      title: t('Upload failed'),
      message: t(failureInWords(failure)),
      buttons: [{ text: t('Cancel'), style: 'cancel' }, ...(isTooLarge(file) ? [] : [retry])],
      // A voice note exists nowhere else: no stray touch and no other dialog may take it away.
      dismissible: false,
    });
  };
  return { busy: running.length > 0, send };
}
