import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { msSince } from '@/core/time/since';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { callManager } from './call_manager';

/** A touch that was meant for what the call has just covered must not answer it. */
const TOO_SOON = 400;

/** For a call that comes in. Refusing stays possible while the answer is being made. */
export function AnswerControls({ onAccept }: { onAccept: () => void }) {
  const t = useT();
  const [raisedAt] = useState(() => Date.now());
  const meant = (act: () => void) => () => {
    if (msSince(raisedAt) > TOO_SOON) act();
  };
  return (
    <View style={styles.row}>
      <View style={styles.choice}>
        <RoundButton
          glyph="phone-hang-up"
          label={t('Reject')}
          color={TONES.darkRed}
          onPress={meant(() => callManager.rejectCall())}
        />
        <Caption text={t('Reject')} />
      </View>
      <View style={styles.choice}>
        <RoundButton glyph="phone1" label={t('Accept')} color={TONES.deepGreen} onPress={meant(onAccept)} />
        <Caption text={t('Accept')} />
      </View>
    </View>
  );
}

/** For a call under way. */
export function CallControls() {
  const t = useT();
  const { colors } = useTones();
  const [muted, setMuted] = useState(false);
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="switch"
        accessibilityLabel={t('Mute microphone')}
        aria-checked={muted}
        onPress={() => setMuted(callManager.toggleAudio())}
        style={[styles.small, muted && { backgroundColor: colors.primary }]}
      >
        <Icon glyph="microphone" size={24} color={muted ? colors.primaryText : TONES.white} />
        {muted && (
          <View style={[styles.stroke, { backgroundColor: colors.primaryText, borderColor: colors.primary }]} />
        )}
      </Pressable>
      <RoundButton
        glyph="phone-hang-up"
        label={t('Hang up')}
        color={TONES.darkRed}
        onPress={() => callManager.hangup()}
      />
      <View style={styles.symbol}>
        <Icon glyph="volume-high" size={24} color={TONES.white} />
      </View>
    </View>
  );
}

interface RoundButtonProps {
  glyph: GlyphName;
  label: string;
  color: string;
  onPress: () => void;
}

function RoundButton({ glyph, label, color, onPress }: RoundButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.round, { backgroundColor: color }, pressed && styles.pressed]}
    >
      <Icon glyph={glyph} size={32} color={TONES.white} />
    </Pressable>
  );
}

/** The button above it has said it already. */
const Caption = ({ text }: { text: string }) => (
  <Text tone="white" aria-hidden>
    {text}
  </Text>
);

const middle = { alignItems: 'center', justifyContent: 'center' } as const;
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-evenly', width: '100%', maxWidth: 420 },
  choice: { alignItems: 'center', gap: 8 },
  round: { ...middle, width: 72, height: 72, borderRadius: 36 },
  pressed: { opacity: 0.7 },
  // Seen on whatever the other's camera shows.
  small: { ...middle, width: 52, height: 52, borderRadius: 26, backgroundColor: '#333333' },
  symbol: { ...middle, width: 52, height: 52 },
  stroke: {
    position: 'absolute',
    width: 32,
    height: 5,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    transform: [{ rotate: '45deg' }],
  },
});
