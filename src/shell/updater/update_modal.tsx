import { ActivityIndicator, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { Overlay } from '@/core/dialogs/overlay';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { TONES } from '@/core/theme/tones';
import { useInsets } from '@/kit/frame/insets';
import { InnerText, Text } from '@/kit/look/text';

import type { PromptLang } from './update_manifest';
import { UPDATE_TEXTS } from './update_texts';
import { useUpdateCheck } from './use_update_check';

const MEGABYTE = 1_048_576;
const SHOWN = ['available', 'downloading', 'installing', 'error'];

/** Offers a newer version of the application from below, in light colours whatever the theme. */
export function UpdateModal({ lang = 'fr' }: { lang?: PromptLang }) {
  const texts = UPDATE_TEXTS[lang];
  const { height } = useWindowDimensions();
  const { bottom } = useInsets();
  const { status, update, progress, error, install, dismiss } = useUpdateCheck({ lang });
  if (!update || !SHOWN.includes(status)) return null;

  const isWorking = status === 'downloading' || status === 'installing';
  const hasFailed = status === 'error';
  const leave = () => {
    if (!update.mandatory && !isWorking) dismiss();
  };

  return (
    <Overlay onClose={leave}>
      <View style={styles.backdrop}>
        <View style={[styles.sheet, { maxHeight: height * 0.92, paddingBottom: 20 + bottom }]}>
          <ScrollView style={styles.body} contentContainerStyle={styles.content}>
            <View style={styles.handle} />
            <View aria-hidden style={styles.badge}>
              <Text allowFontScaling={false} variant="display" weight="bold" style={styles.arrow}>
                ↑
              </Text>
            </View>
            <Text accessibilityRole="header" weight="heavy" style={styles.title}>
              {texts.title}
            </Text>
            <Text weight="semibold" style={styles.version}>
              {`v${update.versionName}`}
              <InnerText
                weight="regular"
                style={styles.dimmed}
              >{`  ·  ${texts.size} ${(update.size / MEGABYTE).toFixed(1)} Mo`}</InnerText>
            </Text>
            {hasFailed && (
              <View accessibilityLiveRegion="polite" style={[styles.box, styles.errorBox]}>
                <Text weight="bold" style={styles.errorTitle}>
                  {texts.error}
                </Text>
                <Text style={styles.errorText}>{error}</Text>
              </View>
            )}
            {update.releaseNotes && !hasFailed ? (
              <View style={styles.box}>
                <Text variant="small" weight="bold" style={styles.notesTitle}>
                  {texts.notes}
                </Text>
                <ScrollView nestedScrollEnabled style={{ maxHeight: Math.max(120, height * 0.4) }}>
                  <Text style={styles.notes}>{update.releaseNotes}</Text>
                </ScrollView>
              </View>
            ) : null}
          </ScrollView>
          {isWorking ? (
            <Progress
              percent={progress.percent}
              isRunning={status === 'downloading'}
              label={status === 'downloading' ? `${texts.downloading} ${progress.percent}%` : texts.installing}
            />
          ) : (
            <View style={styles.buttons}>
              {!update.mandatory && !hasFailed && <SheetButton label={texts.later} onPress={dismiss} />}
              <SheetButton isMain label={hasFailed ? texts.retry : texts.update} onPress={() => void install()} />
            </View>
          )}
        </View>
      </View>
    </Overlay>
  );
}

function Progress({ percent, isRunning, label }: { percent: number; isRunning: boolean; label: string }) {
  return (
    <View style={styles.progress}>
      <View role="progressbar" aria-label={label} aria-valuenow={percent} style={styles.track}>
        <View style={[styles.bar, { width: `${Math.max(2, percent)}%` }]} />
      </View>
      <View style={styles.line}>
        {isRunning && <ActivityIndicator aria-hidden size="small" color={BLUE} />}
        <Text accessibilityLiveRegion={isRunning ? 'none' : 'polite'} weight="semibold" style={styles.working}>
          {label}
        </Text>
      </View>
    </View>
  );
}

function SheetButton({ label, isMain = false, onPress }: { label: string; isMain?: boolean; onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.button, isMain && styles.main, pressed && styles.pressed]}
    >
      <Text variant="large" weight="bold" style={[styles.buttonText, isMain && styles.mainText]}>
        {label}
      </Text>
    </Pressable>
  );
}

const BLUE = '#1d5df1';

const styles = StyleSheet.create({
  backdrop: { flex: 1, justifyContent: 'flex-end', alignItems: 'center', backgroundColor: 'rgba(15,23,42,0.6)' },
  sheet: {
    width: '100%',
    maxWidth: 640,
    paddingHorizontal: 20,
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: TONES.white,
  },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center', paddingTop: 10, paddingBottom: 4 },
  handle: { width: 40, height: 4, borderRadius: 2, backgroundColor: '#cbd5e1' },
  badge: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 16,
    marginBottom: 12,
    backgroundColor: '#dbe7fe',
  },
  arrow: { lineHeight: 34, color: BLUE },
  title: { fontSize: TEXT_SIZES.headline, textAlign: 'center', color: '#0f172a' },
  version: { textAlign: 'center', marginTop: 4, color: '#0f172a' },
  dimmed: { color: '#64748b' },
  box: { alignSelf: 'stretch', marginTop: 16, padding: 14, borderRadius: 12, backgroundColor: '#f1f5f9' },
  notesTitle: { marginBottom: 6, color: '#334155' },
  notes: { lineHeight: 20, color: '#334155' },
  errorBox: { backgroundColor: '#fef2f2' },
  errorTitle: { marginBottom: 4, color: '#b91c1c' },
  errorText: { lineHeight: 20, color: '#7f1d1d' },
  progress: { paddingTop: 20, gap: 12 },
  track: { height: 8, borderRadius: 4, overflow: 'hidden', backgroundColor: '#e2e8f0' },
  bar: { height: 8, borderRadius: 4, backgroundColor: BLUE },
  line: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
  working: { flexShrink: 1, textAlign: 'center', color: '#334155' },
  buttons: { flexDirection: 'row', gap: 10, paddingTop: 20 },
  button: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 12,
    backgroundColor: '#f1f5f9',
  },
  main: { flex: 1.4, backgroundColor: BLUE },
  pressed: { opacity: 0.7 },
  buttonText: { textAlign: 'center', color: '#334155' },
  mainText: { color: TONES.white },
});
