import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { usePageWindow } from '@/core/dialogs/open_windows';
import { Overlay } from '@/core/dialogs/overlay';
import { showToast } from '@/core/dialogs/toast';
import { useT } from '@/core/i18n';
import { useEachSecond } from '@/core/time/each_second';
import { secondsSince } from '@/core/time/since';
import { TONES } from '@/core/theme/tones';
import { useInsets } from '@/kit/frame/insets';
import { Text } from '@/kit/look/text';
import { Avatar } from '@/kit/widgets/marks';
import { KeepAwake } from '@/platform/keep_awake';
import { ring } from '@/platform/ringer';
import { StreamView } from '@/platform/web_rtc';
import type { MediaStream } from '@/platform/web_rtc/types';

import { AnswerControls, CallControls } from './call_controls';
import { callManager, type CallRecord, type CallState } from './call_manager';

/** A pause before each of two buzzes. */
const RINGING = [500, 1000, 500, 1000];

const AVATAR = 88;
const PREVIEW = { top: 16, width: 100, height: 140 };
/** A long name is not hidden by the own picture then. */
const BELOW_PREVIEW = PREVIEW.top + PREVIEW.height - AVATAR;

interface Streams {
  local?: MediaStream;
  remote?: MediaStream;
}

/** Covers whatever is open with the call of the moment, for as long as there is one. */
export function CallOverlay() {
  const t = useT();
  const [{ state, call }, setNow] = useState<{ state: CallState; call?: CallRecord }>({ state: 'idle' });
  const [streams, setStreams] = useState<Streams>({});
  const tellUnanswered = useEffectEvent(({ peerName, isInitiator }: CallRecord) => {
    const what = t(isInitiator ? 'No answer' : 'Missed call');
    showToast([peerName, what].filter(Boolean).join(': '), { duration: 5000 });
  });
  useEffect(() => {
    callManager.install();
    const stops = [
      callManager.onState((next, current) => setNow({ state: next, call: current })),
      callManager.onUnanswered((call) => tellUnanswered(call)),
      callManager.onStreams((local, remote) => setStreams({ local, remote })),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);
  return call ? <CallWindow key={call.callId} state={state} call={call} {...streams} /> : null;
}

function CallWindow({ state, call, local, remote }: Streams & { state: CallState; call: CallRecord }) {
  const t = useT();
  const { top, bottom } = useInsets();
  const [accepted, setAccepted] = useState(false);
  usePageWindow();
  const isRinging = state === 'ringing' && !accepted;
  useEffect(() => (isRinging ? ring(RINGING) : undefined), [isRinging]);
  useEffect(() => {
    // A phone that goes to sleep takes the microphone and the camera from the call.
    KeepAwake.activate('call');
    return () => KeepAwake.deactivate('call');
  }, []);
  const accept = () => {
    setAccepted(true);
    void callManager.answerCall();
  };
  const name = call.peerName || t('Incoming call');
  return (
    <Overlay dark label={name}>
      {/* Takes the keyboard from whatever was being written, which must not press a button here. */}
      <View tabIndex={-1} style={[styles.window, { paddingBottom: bottom + 32 }]}>
        {/* Without a picture it still is what a browser plays the sound with. */}
        {remote && (
          <StreamView stream={remote} fit="cover" style={call.withVideo ? StyleSheet.absoluteFill : styles.unseen} />
        )}
        <View style={[styles.who, { marginTop: top + (call.withVideo ? BELOW_PREVIEW : 48) }]}>
          <Avatar name={call.peerName} size={AVATAR} />
          <Text variant="title" weight="bold" tone="white" numberOfLines={2} style={styles.text}>
            {name}
          </Text>
          {state === 'connected' ? (
            <Duration key={call.startedAt} since={call.startedAt} />
          ) : (
            <Text tone="white" accessibilityLiveRegion="polite" style={styles.text}>
              {t(isRinging ? 'Incoming call' : state === 'calling' ? 'Calling...' : 'Connecting...')}
            </Text>
          )}
          {call.withVideo && (
            <Text variant="caption" weight="semibold" tone="white" style={[styles.text, styles.kind]}>
              {t('Video call')}
            </Text>
          )}
        </View>
        {call.withVideo && local && (
          <View style={[styles.preview, { top: top + PREVIEW.top }]}>
            <StreamView stream={local} fit="cover" mirror muted zOrder={1} style={StyleSheet.absoluteFill} />
          </View>
        )}
        {state === 'ringing' ? <AnswerControls onAccept={accept} /> : <CallControls />}
      </View>
    </Overlay>
  );
}

function Duration({ since }: { since: number }) {
  const [passed] = useState(() => secondsSince(since));
  const seconds = useEachSecond(passed);
  const clock = [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
  return (
    <Text tone="white" style={[styles.text, styles.clock]}>
      {clock}
    </Text>
  );
}

const styles = StyleSheet.create({
  window: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: '#000000',
    outlineWidth: 0,
  },
  unseen: { display: 'none' },
  who: { alignItems: 'center', gap: 8, paddingHorizontal: 24 },
  // Readable on whatever the other's camera shows.
  text: {
    textAlign: 'center',
    textShadowColor: '#000000',
    textShadowRadius: 6,
    textShadowOffset: { width: 0, height: 0 },
  },
  kind: { textTransform: 'uppercase', letterSpacing: 1 },
  clock: { fontVariant: ['tabular-nums'] },
  preview: {
    position: 'absolute',
    right: 16,
    width: PREVIEW.width,
    height: PREVIEW.height,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: TONES.white,
    overflow: 'hidden',
  },
});
