import { StyleSheet, View } from 'react-native';

import { Badge, IconButton, Text, TONES, UI_GLYPHS, useTones } from '@/kit';

import type { AdminVehicle } from '../socket/types';
import { nameOf, onOneLine } from './devices';
import { linkColor } from './server_state';

interface TargetHeadProps {
  target: AdminVehicle;
  isAlone: boolean;
  onInfo: () => void;
  onUnified: () => void;
  onAlone: () => void;
  onForget: () => void;
}

/** The device that the console speaks to. */
export function TargetHead({ target, isAlone, onInfo, onUnified, onAlone, onForget }: TargetHeadProps) {
  const { fill } = useTones();
  const { vindex, serial, model, location, lastcnt, linked } = target;
  const details = [onOneLine(`ID ${vindex}`, serial, model), onOneLine(location, lastcnt)].filter(Boolean);
  return (
    <View style={styles.head}>
      <View style={styles.line}>
        <Badge dot color={linkColor(linked)} />
        <Text numberOfLines={1} weight="bold" style={styles.name}>
          {nameOf(target)}
        </Text>
        <IconButton glyph="info1" label="Device information" size={18} onPress={onInfo} />
        <IconButton glyph="flash" label="Unified commands" size={18} onPress={onUnified} />
        <IconButton
          glyph={UI_GLYPHS.filter}
          label="Only this device"
          size={18}
          color={isAlone ? TONES.white : undefined}
          onPress={onAlone}
          style={isAlone && { backgroundColor: fill }}
        />
        <IconButton glyph="cross" label="Back to the server" size={16} onPress={onForget} />
      </View>
      {details.map((text) => (
        <Text key={text} numberOfLines={2} variant="note" tone="quiet" style={styles.detail}>
          {text}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingLeft: 16, paddingRight: 4 },
  line: { flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, marginLeft: 10 },
  detail: { marginLeft: 18, marginRight: 12, lineHeight: 16 },
});
