/*
 * Shows one channel in its box: the video player while its stream loads or plays, otherwise a
 * placeholder that tells the state and may offer a retry. The cell reads the channel's stream from
 * its store and passes the player's events back to the same channel, which closes the loop between
 * what is drawn and what is streamed. A transparent layer above the player takes the touches, to
 * enlarge a grid cell or to leave them to the parent's swipe. The badges lie above that layer.
 */
import { ActivityIndicator, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { VideoPlayerView } from '@/fleet/shared/video/video_player_view';
import { Button, Text, useTones } from '@/kit';

import { PictureBadge, Veil } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import { hasPlayer, isLive, type ChannelStream } from './streams/channel_stream';
import type { LiveStreams } from './streams/live_streams';

interface ChannelCellProps {
  live: LiveStreams;
  number: number;
  /** One of a grid, alone in the page, or alone in the window. */
  room: 'grid' | 'single' | 'full';
  /**
   * Applies outside the grid; in the grid every picture is silent whatever this says.
   */
  muted: boolean;
  /** It will start by itself. */
  waiting: boolean;
  style: StyleProp<ViewStyle>;
}

/** One channel: its picture, or why there is none. */
export function ChannelCell({ live, number, room, muted, waiting, style }: ChannelCellProps) {
  const t = useT();
  const channel = live.channel(number);
  // The whole stream is read, so each tick of its start message redraws this cell. Other cells
  // stay untouched, since each listens to the stream of its own channel.
  const stream = useStore(channel.stream);
  const imei = useStore(live.imei);
  const { flvUrl, server, audioCodec, dar, message } = stream;
  // In the grid the player gets no WebRTC data, no progress text on its veil and no sound, and a
  // press on the cell selects the channel.
  const inGrid = room === 'grid';
  // A message with the count 3 becomes "Waiting for camera... (3)"; one without a count is its
  // text alone. With no message this stays undefined, and the placeholder falls back to its own
  // words.
  const progress = message && (message.count ? `${t(message.text)} (${message.count})` : t(message.text));
  return (
    <View style={[styles.cell, style]}>
      {hasPlayer(stream) && (
        <VideoPlayerView
          // Over WebRTC another address alone would bring no new report of a picture.
          key={flvUrl}
          flvUrl={flvUrl}
          muted={muted || inGrid}
          hasAudio={audioCodec !== null}
          dar={dar}
          // The grid and the single picture have players of their own, though the channel plays all along.
          veil={<Veil message={inGrid ? undefined : progress} />}
          webrtc={inGrid ? undefined : { imei, channel: number, server }}
          onLoad={channel.onChannelLoad}
          onError={channel.onChannelError}
          onStreamLost={channel.onChannelStreamLost}
          onStill={channel.onChannelStill}
          onRetry={channel.onChannelRetry}
          style={StyleSheet.absoluteFill}
        />
      )}
      {/* Over the player, whose page would keep every touch to itself. */}
      {inGrid ? (
        <Pressable
          role="button"
          accessibilityLabel={`${t('Enlarge')} CH${number}`}
          onPress={() => live.select(number)}
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <View collapsable={false} style={StyleSheet.absoluteFill} />
      )}
      {!hasPlayer(stream) && (
        <Placeholder
          stream={waiting && stream.status === 'idle' ? { ...stream, status: 'starting' } : stream}
          number={number}
          progress={progress}
          onRetry={() => live.startChannel(number)}
        />
      )}
      {hasPlayer(stream) && room !== 'full' && (
        <View style={styles.badges}>
          <PictureBadge text={`CH${number}`} />
          {isLive(stream) && <PictureBadge text="LIVE" running />}
        </View>
      )}
    </View>
  );
}

interface PlaceholderProps {
  stream: ChannelStream;
  number: number;
  /**
   * Already translated, with the count in it.
   */
  progress: string | undefined;
  onRetry: () => void;
}

/**
 * Only the four states without a player arrive here: idle, starting, error and offline. Error and
 * offline add the retry button; idle shows just the channel's name, since nothing has been asked
 * for. The caller passes idle off as starting while the unit is still awaited, on a copy, so the
 * stored stream keeps its real status.
 */
function Placeholder({ stream: { status, error }, number, progress, onRetry }: PlaceholderProps) {
  const t = useT();
  const tones = useTones();
  const hasFailed = status === 'error';
  // The order matters little for the status, but a start prefers the relayed progress: without it
  // channel 1 reads "Connecting CH1...", with it the message and its count.
  const words = () => {
    if (status === 'starting') return progress ?? `${t('Connecting')} CH${number}...`;
    if (hasFailed) return t(error);
    return status === 'offline' ? t('Offline') : `CH${number}`;
  };
  return (
    <View style={[styles.placeholder, { borderColor: tones.colors.divider }]}>
      <View style={styles.state}>
        {status === 'starting' ? (
          <ActivityIndicator aria-hidden size="large" color={CAMERA_COLORS.accent} />
        ) : hasFailed ? (
          <Icon name="warning" size={18} color={tones.error} />
        ) : (
          <Icon name="camera" size={28} color={status === 'offline' ? tones.quiet : tones.colors.offline} />
        )}
        <Text
          numberOfLines={2}
          maxFontSizeMultiplier={1.2}
          variant="note"
          tone={hasFailed ? 'error' : 'quiet'}
          style={styles.words}
        >
          {words()}
        </Text>
      </View>
      {(hasFailed || status === 'offline') && (
        <Button title={t('Try again')} size="sm" variant="secondary" onPress={onRetry} />
      )}
    </View>
  );
}

/**
 * The `pointerEvents` values keep the touch layer usable. Badges and state text let touches
 * through to it, and `box-none` makes the placeholder itself transparent to touch while its retry
 * button can still be pressed.
 */
const styles = StyleSheet.create({
  cell: { backgroundColor: CAMERA_COLORS.stage, overflow: 'hidden' },
  badges: { flexDirection: 'row', justifyContent: 'space-between', padding: 5, pointerEvents: 'none' },
  placeholder: {
    flex: 1,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    pointerEvents: 'box-none',
  },
  state: { alignItems: 'center', gap: 3, paddingHorizontal: 6, pointerEvents: 'none' },
  words: { textAlign: 'center' },
});
