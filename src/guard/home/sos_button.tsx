import { useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type PressableProps, type ViewStyle } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Text, useTones } from '@/kit';

import { PV_DANGER } from '../kit';
import { useHold } from './hold';

export const SOS_HOLD_MS = 2000;

const SIZE = 220;
const STROKE = 12;
const CORE = SIZE - 36;
const DARKER = '#b91c1c';

/** On the phone nothing around the button may claim a finger that moves on it. */
const KEEPS_THE_FINGER = { cancelable: false, blockNativeResponder: true } as PressableProps;
/** A browser would scroll, mark the text or open its menu. */
const OWN_TOUCHES = { userSelect: 'none', touchAction: 'none' } as ViewStyle;

interface SosButtonProps {
  /** Called once for each completed hold. */
  onTrigger: () => void;
  /** While it is touched the page must stand still. */
  onTouch: (isTouched: boolean) => void;
}

/** Raises an SOS when it is held for two seconds. */
export function SosButton({ onTrigger, onTouch }: SosButtonProps) {
  const t = useT();
  const { confirm } = useAppAlert();
  const hold = useHold({ lasting: SOS_HOLD_MS, onDone: onTrigger, onTouch, reach: SIZE });
  // Who works with a screen reader presses without a finger on the button, and can't hold it.
  const ask = () =>
    confirm({
      title: t('Send an SOS?'),
      message: t('The control centre is alerted at once.'),
      confirmLabel: t('Send'),
      destructive: true,
      onConfirm: onTrigger,
    });

  return (
    <View style={styles.block}>
      <View aria-live="polite" style={styles.hint}>
        {hold.isHinted && (
          <Text maxFontSizeMultiplier={1.2} weight="bold" tone="error" style={styles.hintText}>
            {t('Hold the button for 2 seconds to send an SOS')}
          </Text>
        )}
      </View>
      <Pressable
        {...KEEPS_THE_FINGER}
        {...hold.handlers}
        accessibilityRole="button"
        accessibilityLabel={t('SOS — hold for 2 seconds')}
        onPress={() => hold.wasTouched() || ask()}
        style={[styles.button, OWN_TOUCHES]}
      >
        <View style={[styles.ring, { borderColor: `${PV_DANGER}33` }]} />
        <Arc progress={hold.progress} />
        <View style={[styles.core, { backgroundColor: hold.isHeld ? DARKER : PV_DANGER }]}>
          <Text allowFontScaling={false} weight="black" tone="white" style={styles.sos}>
            SOS
          </Text>
          <Text maxFontSizeMultiplier={1.2} weight="semibold" tone="white">
            {t(hold.isHeld ? 'Keep holding…' : 'Hold 2 s')}
          </Text>
        </View>
      </Pressable>
    </View>
  );
}

/** The part of the ring that is filled, clockwise from the top: two halves, turned out from behind the middle line. */
function Arc({ progress }: { progress: Animated.Value }) {
  const { colors } = useTones();
  const [turns] = useState(() =>
    [0, 0.5].map((from) =>
      progress.interpolate({
        inputRange: [from, from + 0.5],
        outputRange: ['0deg', '180deg'],
        extrapolate: 'clamp',
      }),
    ),
  );
  return turns.map((rotate, at) => (
    <View key={at} style={[styles.half, at === 0 ? styles.right : styles.left]}>
      <Animated.View style={[styles.disc, at === 0 ? styles.shifted : undefined, { transform: [{ rotate }] }]}>
        <View style={[styles.half, at === 0 ? styles.left : styles.right]}>
          <View style={[styles.ring, at === 0 ? undefined : styles.shifted, { borderColor: colors.text }]} />
        </View>
      </Animated.View>
    </View>
  ));
}

const styles = StyleSheet.create({
  block: { alignItems: 'center' },
  button: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center', borderRadius: SIZE / 2 },
  ring: { position: 'absolute', width: SIZE, height: SIZE, borderRadius: SIZE / 2, borderWidth: STROKE },
  half: { position: 'absolute', top: 0, width: SIZE / 2, height: SIZE, overflow: 'hidden' },
  left: { left: 0 },
  right: { left: SIZE / 2 },
  disc: { position: 'absolute', width: SIZE, height: SIZE },
  shifted: { left: -SIZE / 2 },
  core: {
    width: CORE,
    height: CORE,
    borderRadius: CORE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: `0 4px 10px ${PV_DANGER}59`,
  },
  sos: { fontSize: CORE * 0.3, letterSpacing: 4, marginRight: -4 },
  // The button doesn't move when the hint comes, and in a browser an alarm's notice comes here, not over the button.
  hint: { height: 42, justifyContent: 'center' },
  hintText: { textAlign: 'center' },
});
