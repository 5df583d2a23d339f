import { useT } from '@/core/i18n';

import { isWaiting } from '../chat/records';
import { useChatSelector } from '../chat/store';

/** What a sign-out would leave on the phone, in words; undefined for nothing. */
export function useUnsentMessages(): string | undefined {
  const t = useT();
  const count = useChatSelector(({ messages }) => Object.values(messages).flat().filter(isWaiting).length);
  if (!count) return undefined;
  return `${t('This stays on the phone until you sign in here again:')}\n${t('Waiting to be sent')}: ${t('Chat')} (${count})`;
}
