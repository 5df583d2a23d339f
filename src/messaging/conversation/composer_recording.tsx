/*
 * Records a voice note and hands the finished file to the caller. useVoiceNote keeps the state and
 * the start, send and cancel steps; Recording draws them, so the owner of the hook passes its
 * result in as note. A note must have started before isRecording turns true, and both ways out go
 * through end.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { IconButton, Text, TONES, useAskBeforeLeaving, useTones } from '@/kit';
import type { PickedFile } from '@/platform/photo_picker/types';

import {
  cancelVoiceRecording,
  fmtDuration,
  isVoiceRecordingAvailable,
  startVoiceRecording,
  stopVoiceRecording,
} from '../chat/voice';
import { SecondButton } from './second_button';

type VoiceNote = ReturnType<typeof useVoiceNote>;

/** A voice note from the press on the microphone to its sending. It ends with the screen. */
export function useVoiceNote(send: (file: PickedFile) => void) {
  const t = useT();
  const [isRecording, setRecording] = useState(false);
  const [elapsed, setElapsed] = useState(0);
  /** From the press on: the phone may ask the user first. */
  const isOn = useRef(false);
  useAskBeforeLeaving(isRecording, t('Voice message'));
  // The empty list makes this cleanup run on unmount. It reads the ref, because a state value
  // caught at the first render would still be false.
  useEffect(
    () => () => {
      if (isOn.current) void cancelVoiceRecording();
    },
    [],
  );

  const unavailable = () => Alert.alert(t('Voice message'), t('Voice recording needs an app update.'));
  // Both ways out call this before they touch the recorder. An unmount during stopVoiceRecording
  // then finds isOn false and does not cancel a note that is about to be sent.
  const end = () => {
    isOn.current = false;
    setRecording(false);
  };
  return {
    isRecording,
    elapsed,
    async start() {
      // isRecording is still false while the phone asks for permission, so the ref has to stop a
      // second press.
      if (isOn.current) return;
      if (!isVoiceRecordingAvailable()) return unavailable();
      isOn.current = true;
      setElapsed(0);
      try {
        await startVoiceRecording(setElapsed);
        setRecording(true);
      } catch (failure) {
        isOn.current = false;
        // A refusal is known by this exact text; every other failure shows the update notice.
        const isRefused = failure instanceof Error && failure.message === 'MIC_PERMISSION_DENIED';
        if (isRefused) Alert.alert(t('Microphone'), t('Permission denied.'));
        else unavailable();
      }
    },
    // The send called inside is the hook's parameter, not this method. Without a file nothing is
    // sent.
    async send() {
      end();
      const file = await stopVoiceRecording();
      if (file) send(file);
    },
    cancel() {
      end();
      void cancelVoiceRecording();
    },
  };
}

/** In place of the field while a voice note is spoken. */
export function Recording({ note }: { note: VoiceNote }) {
  const t = useT();
  const { error, fill } = useTones();
  return (
    <View style={styles.row}>
      <IconButton glyph="trash1" label="Cancel" color={error} onPress={note.cancel} />
      <View style={[styles.dot, { backgroundColor: error }]} />
      <Text weight="semibold" style={styles.time}>
        {fmtDuration(note.elapsed)}
      </Text>
      <Text variant="small" tone="quiet" accessibilityLiveRegion="polite" style={styles.hint}>
        {t('Recording...')}
      </Text>
      <SecondButton
        glyph="paperplane"
        label="Send"
        color={TONES.white}
        onPress={() => void note.send()}
        style={{ backgroundColor: fill }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 4 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  time: { fontVariant: ['tabular-nums'] },
  hint: { flex: 1 },
});
