/*
 * Shows at the bottom of the screen how a scan ended, or a spinner while one is being recorded.
 * Colour, glyph and text of the banner follow from the verdict in `feedback`. The banner does not
 * hide itself: it calls `onHide` when its time is up or when it is pressed, and the parent has to
 * take it away.
 */
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { centred, Text, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import { conformityColor, conformityLabel, PV_GLYPHS } from '../kit';
import type { Feedback } from './scans';

/** Long enough to be read; what went wrong takes longer. */
const standsFor = (isFine: boolean) => (isFine ? 2500 : 6000);

/** What became of the scan just made, to be seen at arm's length. */
export function FeedbackBanner({ feedback, onHide }: { feedback: Feedback; onHide: () => void }) {
  const t = useT();
  const { bottom } = useInsets();
  const { name, conformity, anomalies } = feedback;
  const { fill } = useTones(conformityColor(conformity));
  const isFine = conformity === 'OK';
  const title = name ?? t('Unknown code');
  // Without anomalies the scan is told as recorded. An unrecognised code without a name can give
  // the same words as the title, and the detail is then left out below.
  const detail = anomalies.map((code) => t(conformityLabel(code))).join(' · ') || t('Checkpoint recorded');
  // Lets the timer call the newest `onHide` without depending on it; as a dependency, a new
  // function at each render would start the time again.
  const hide = useEffectEvent(onHide);
  // A new feedback object starts the time afresh, even with equal content. Clearing the old timer
  // keeps it from hiding the next banner too early.
  useEffect(() => {
    const timer = setTimeout(() => hide(), standsFor(feedback.conformity === 'OK'));
    return () => clearTimeout(timer);
  }, [feedback]);

  return (
    <View accessibilityLiveRegion="assertive" style={[styles.place, { paddingBottom: 12 + bottom }]}>
      <Pressable
        accessibilityRole="button"
        onPress={onHide}
        style={[styles.banner, styles.raised, centred, { backgroundColor: fill }]}
      >
        <Icon glyph={isFine ? PV_GLYPHS.check : PV_GLYPHS.warning} size={30} color={TONES.white} />
        <View style={styles.texts}>
          <Text numberOfLines={2} variant="heading" weight="heavy" tone="white">
            {title}
          </Text>
          {detail !== title && <Text tone="white">{detail}</Text>}
        </View>
      </Pressable>
    </View>
  );
}

/** In the same place, where it is seen however far the page has been scrolled. */
export function RecordingSign() {
  const t = useT();
  const { bottom } = useInsets();
  const { colors, tint } = useTones();
  // The spinner is hidden from screen readers, and the view around it speaks for it.
  return (
    <View style={[styles.place, { paddingBottom: 22 + bottom }]}>
      <View
        accessible
        accessibilityRole="progressbar"
        accessibilityLabel={t('Loading')}
        style={[styles.sign, styles.raised, { backgroundColor: colors.surface }]}
      >
        <ActivityIndicator aria-hidden size="large" color={tint} />
      </View>
    </View>
  );
}

/**
 * `place` spans the whole width, so "box-none" is needed to let touches beside the banner reach
 * the page beneath.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingHorizontal: 12, pointerEvents: 'box-none' },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 76,
    borderRadius: 16,
    padding: 16,
  },
  raised: { elevation: 6, boxShadow: '0 4px 12px rgba(0,0,0,0.25)' },
  sign: { alignSelf: 'center', borderRadius: 28, padding: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
