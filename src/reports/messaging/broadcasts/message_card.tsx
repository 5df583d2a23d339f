import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, CardButton, fmtDateTime, Panel, Pill, Text, TONES, UI_GLYPHS, useTones } from '@/kit';

import type { PopMessage } from '../../api/pop_messages';
import { MSG_COLORS, MSG_GLYPHS } from '../../kit';

export interface ShownMessage extends PopMessage {
  /** Its content without the HTML, which is never rendered. */
  text: string;
}

interface MessageCardProps {
  message: ShownMessage;
  expanded: boolean;
  onPress: () => void;
  onDelete: () => void;
}

export function MessageCard({ message, expanded, onPress, onDelete }: MessageCardProps) {
  const { msg_date, readed_date, validity, text } = message;
  const t = useT();
  const { colors, ink, error } = useTones();
  return (
    <Panel>
      {!readed_date && <View style={styles.edge} />}
      <CardButton expanded={expanded} onPress={onPress} onLongPress={onDelete}>
        <View style={styles.line}>
          <Icon
            glyph={MSG_GLYPHS.popmessages}
            size={18}
            color={readed_date ? colors.textTertiary : ink(MSG_COLORS.popmessages)}
          />
          <Text numberOfLines={1} variant="caption" weight="semibold" tone="quiet" style={styles.wide}>
            {fmtDateTime(msg_date)}
          </Text>
          {!readed_date && <Pill title={t('New¦not read yet')} color={MSG_COLORS.popmessages} />}
          {validity ? <Pill title={`${validity} ${t('d')}`} color={MSG_COLORS.plain} /> : null}
        </View>
        <Text numberOfLines={expanded ? undefined : 3} variant="small" style={styles.text}>
          {text || '—'}
        </Text>
      </CardButton>
      {expanded && (
        <View style={[styles.line, styles.foot, { borderTopColor: colors.divider }]}>
          <Text numberOfLines={1} variant="note" tone="quiet" style={styles.wide}>
            {readed_date ? `${t('Read on')} ${fmtDateTime(readed_date)}` : ''}
          </Text>
          <Button
            title={t('Delete')}
            variant="ghost"
            accent={TONES.red}
            icon={<Icon glyph={UI_GLYPHS.del} size={16} color={error} />}
            onPress={onDelete}
          />
        </View>
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4, backgroundColor: MSG_COLORS.popmessages },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  wide: { flex: 1, minWidth: 0 },
  text: { lineHeight: 19 },
  foot: { paddingLeft: 12, borderTopWidth: StyleSheet.hairlineWidth },
});
