/*
 * Turns a message's status into one small sign. The order of the checks matters: failed and
 * pending are shown in groups too, while the group check before the ticks leaves a group message
 * that was sent without a mark.
 */
import { Pressable } from 'react-native';

import { useT } from '@/core/i18n';
import { Text } from '@/kit';
import type { BubbleInks } from '@/kit/conversation/bubble_inks';
import { readable } from '@/kit/look/ink';

import { isGroupKey, type ChatMessage } from '../chat/records';
import { retryMessage } from '../chat/sending';

/** How far a message of the user's own has come; one that failed is sent again by a press. Groups tell no readers. */
export function DeliveryMark({ message, inks }: { message: ChatMessage; inks: BubbleInks }) {
  const t = useT();
  const { status, key } = message;
  if (status === 'failed') {
    // The selector after the warning sign asks for its text form, so that the colour applies.
    // hitSlop widens the touch area by 14 on each side.
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('Not sent. Send again')}
        hitSlop={14}
        onPress={() => retryMessage(message)}
      >
        <Text weight="bold" color={readable('#ffd2d2', inks.bubble)}>
          {'⚠\uFE0E'}
        </Text>
      </Pressable>
    );
  }
  if (status === 'pending') return <Mark sign="🕓" label={t('Waiting for a connection')} color={inks.quiet} />;
  if (isGroupKey(key)) return null;
  if (status === 'read') return <Mark sign="✓✓" label={t('Read')} color={readable('#34b7f1', inks.bubble)} />;
  // A status that no check above has caught ends here as one tick.
  return <Mark sign="✓" label={t('Sent')} color={inks.quiet} />;
}

function Mark({ sign, label, color }: { sign: string; label: string; color: string }) {
  return (
    <Text accessibilityRole="image" accessibilityLabel={label} variant="note" weight="bold" color={color}>
      {sign}
    </Text>
  );
}
