import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';
import { Bubble, BubbleFoot } from '@/kit/conversation/bubble';
import { useBubbleInks } from '@/kit/conversation/bubble_inks';
import { Avatar } from '@/kit/widgets/marks';

import { daysAgo } from '../shared/ages';
import type { Said } from './use_thread';

interface ObservationBubbleProps {
  said: Said;
  /** It began the activity. */
  isFirst: boolean;
  /** Of the activity's classification, and so of the colleagues. */
  color: string;
  busy: boolean;
  /** Only the user's own can be changed. */
  onSelect: (said: Said) => void;
}

/** Its list asks all of its rows whenever it is scrolled; only those that differ are drawn again. */
export const ObservationBubble = memo(function ObservationBubble(props: ObservationBubbleProps) {
  const { said, isFirst, color, busy, onSelect } = props;
  const { id, text, employee, editable: isOwn, readed, elapsdays } = said;
  const t = useT();
  const { ink } = useTones();
  const inks = useBubbleInks(isOwn);
  const accent = isOwn ? inks.accent : ink(color);
  return (
    <Bubble
      mine={isOwn}
      preview={text.slice(0, 60)}
      onSelect={isOwn && id > 0 ? () => onSelect(said) : undefined}
      busy={busy}
      avatar={!isOwn && <Avatar name={employee.trim()} size={30} color={color} />}
    >
      {isFirst && (
        <View style={styles.first}>
          <Icon glyph="ticket" size={11} color={accent} />
          <Text variant="note" weight="bold" color={accent}>
            {t('Initial report')}
          </Text>
        </View>
      )}
      {!isOwn && employee ? (
        <Text variant="small" weight="bold" color={accent}>
          {employee}
        </Text>
      ) : null}
      <Text variant="large" color={inks.text}>
        {text}
      </Text>
      <BubbleFoot>
        <Text variant="note" color={inks.quiet}>
          {daysAgo(elapsdays, t)}
        </Text>
        {isOwn && (
          <View accessible accessibilityRole="image" accessibilityLabel={t(readed ? 'Read' : 'Sent')}>
            <Icon glyph={readed ? 'tnvaccept' : 'clock'} size={12} color={inks.quiet} />
          </View>
        )}
      </BubbleFoot>
    </Bubble>
  );
});

const styles = StyleSheet.create({
  first: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
