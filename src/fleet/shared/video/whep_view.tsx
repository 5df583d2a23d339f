/*
 * Shows one live channel: an effect starts an exchange, and the stream it receives goes into state
 * to be drawn. A change of `imei`, `channel` or `server` ends that exchange and begins another.
 * Callbacks and `muted` are read through effect events, so a new function or mute setting does not
 * cause a reconnect.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { StreamView } from '@/platform/web_rtc';
import type { MediaStream } from '@/platform/web_rtc/types';

import { whepStart } from './whep';

interface WhepViewProps {
  imei: string;
  channel: number;
  server?: string;
  muted: boolean;
  style?: StyleProp<ViewStyle>;
  onReady?: () => void;
  onFail?: (reason: string) => void;
  onLost?: () => void;
  onStill?: (isStill: boolean) => void;
}

/** A live channel received over WebRTC; its area stays black until the stream arrives. */
export function WhepView({ imei, channel, server, muted, style, onReady, onFail, onLost, onStill }: WhepViewProps) {
  const [stream, setStream] = useState<MediaStream>();
  const ready = useEffectEvent(() => onReady?.());
  const failed = useEffectEvent((reason: string) => onFail?.(reason));
  const lost = useEffectEvent(() => onLost?.());
  const wavers = useEffectEvent((isStill: boolean) => onStill?.(isStill));
  const show = useEffectEvent((received: MediaStream) => {
    // Muted before it is drawn, as the mute effect below runs only after the stream has been
    // rendered.
    applyMute(received, muted);
    setStream(received);
  });

  useEffect(() => {
    // The cleanup needs the stream of its own exchange; the `stream` state seen by this effect
    // would be the one from when it began.
    let held: MediaStream | undefined;
    let current = true;
    const exchange = whepStart({
      imei,
      channel,
      server,
      onStream(received) {
        // A track that arrives after the cleanup would otherwise put the former channel's picture
        // into the new one.
        if (!current) return;
        held = received;
        show(received);
      },
      onReady: () => ready(),
      onFail: (reason) => failed(reason),
      onLost: () => lost(),
      onStill: (isStill) => wavers(isStill),
    });
    return () => {
      current = false;
      exchange.stop();
      held?.getTracks().forEach((track) => track.stop());
      setStream(undefined);
    };
  }, [imei, channel, server]);

  useEffect(() => {
    if (stream) applyMute(stream, muted);
  }, [stream, muted]);

  return (
    <View style={[styles.area, style ?? styles.whole]}>
      {stream && <StreamView stream={stream} fit="contain" zOrder={0} style={styles.whole} />}
    </View>
  );
}

function applyMute(stream: MediaStream, muted: boolean) {
  for (const track of stream.getAudioTracks()) track.enabled = !muted;
}

const styles = StyleSheet.create({
  area: { backgroundColor: '#000', overflow: 'hidden' },
  whole: { flex: 1 },
});
