/*
 * Draws the state of a playback, either in an area that unfolds or on the full screen, with
 * buttons to go back, stop or play, and go on. Both forms share the same picture and buttons.
 * Presses and the video view's events become calls on the controller, whose next state comes back
 * down as props, so what plays is decided there and not here.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { VideoPlayerView } from '@/fleet/shared/video/video_player_view';
import { Text, TONES } from '@/kit';

import { FullScreen } from '../frame/full_screen';
import { PictureBadge, RoundButton, SHADE, Veil } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import { isActive, type Playback, type PlaybackController } from './controller';
import type { Recordings } from './recordings';

interface PlayerProps {
  controller: PlaybackController;
  /**
   * A snapshot of the controller's store. Nothing here subscribes to that store, so the owner has
   * to render again with each change.
   */
  playback: Playback;
  recordings: Recordings;
}

interface PlayerAreaProps extends PlayerProps {
  width: number;
  uploading: boolean;
  /**
   * Gets no argument, so the owner must know which recording is meant. The button is off during an
   * upload and while `currentIndex` is -1.
   */
  onUpload: () => void;
}

const NO_TIME = '--:--:--';
/**
 * Height over width, close to 9:16: a width of 400 gives a height of 224.
 */
const SHAPE = 0.56;
/** Of a wide window's height; the rest is for the timeline and the list. */
const MOST_HEIGHT = 0.4;
/**
 * White at about a quarter of full opacity: hex 40 is 64 of 255.
 */
const CLEAR = '#ffffff40';

/** Opens above the timeline for as long as something plays. */
export function PlayerArea({ width, uploading, onUpload, ...player }: PlayerAreaProps) {
  const { playback, recordings } = player;
  const active = isActive(playback);
  // In a window 800 high the limit is 320, so a width of 400 gives 224, but a width of 1000 gives
  // 320 and not 560.
  const height = Math.min(SHAPE * width, MOST_HEIGHT * useWindowDimensions().height);
  // The initialiser runs once, so the same animated value lasts through every render. It begins at
  // 1 if something plays already, and the area is then open from the start.
  const [shown] = useState(() => new Animated.Value(active ? 1 : 0));
  useEffect(() => {
    // The native driver can't animate a height, so this runs in JavaScript. If `active` flips
    // midway, the cleanup stops this movement and the next one goes on from the value reached.
    const opening = Animated.timing(shown, { toValue: active ? 1 : 0, duration: 300, useNativeDriver: false });
    opening.start();
    return () => opening.stop();
  }, [shown, active]);

  // The inner view has its full height from the start and the outer one clips it, so the picture
  // is uncovered rather than squeezed. On closing, the content goes at once, which unmounts the
  // video, and the empty area shrinks for 300 ms.
  return (
    <Animated.View style={[styles.area, { height: Animated.multiply(shown, height), opacity: shown }]}>
      {active && (
        <View style={{ height }}>
          <Picture {...player} />
          {playback.address ? <PictureBadge text="REC" running style={styles.badge} /> : null}
          <View style={styles.foot}>
            <View style={styles.controls}>
              <Transport {...player} ground={playback.state === 'playing' ? CLEAR : `${CAMERA_COLORS.running}80`} />
              <RoundButton
                glyph="arrow-down2"
                label="Upload to server"
                disabled={uploading || playback.currentIndex < 0}
                onPress={onUpload}
              >
                {uploading ? <ActivityIndicator aria-hidden color={TONES.white} /> : undefined}
              </RoundButton>
            </View>
            <View style={styles.info}>
              <Info text={`CH${recordings.channel} — ${playback.playingTime ?? NO_TIME}`} />
              <Info text={`${playback.currentIndex + 1}/${recordings.files.length}`} />
            </View>
          </View>
        </View>
      )}
    </Animated.View>
  );
}

export function FullScreenPlayer({ onBack, ...player }: PlayerProps & { onBack: () => void }) {
  const text = `CH${player.recordings.channel} • ${player.playback.playingTime ?? NO_TIME}`;
  return (
    <FullScreen picture={<Picture {...player} />} badge={<PictureBadge text={text} running />} onBack={onBack}>
      <View style={[styles.foot, styles.controls]}>
        <Transport {...player} ground={CLEAR} />
      </View>
    </FullScreen>
  );
}

/**
 * The video view exists only while there is an address, so the controller ends the player by
 * clearing that. The veil stays until the state is "playing": with a text before an address is
 * known, without one while the stream loads.
 */
function Picture({ controller, playback: { state, address, hasAudio } }: PlayerProps) {
  const t = useT();
  return (
    <View style={StyleSheet.absoluteFill}>
      {address ? (
        <VideoPlayerView
          flvUrl={address}
          muted={false}
          hasAudio={hasAudio}
          onLoad={() => controller.playerLoaded()}
          onError={() => controller.playerFailed()}
          onStreamLost={() => controller.surPerteRelecture()}
        />
      ) : null}
      {state === 'playing' ? null : <Veil message={address ? undefined : t('Connecting to device...')} />}
    </View>
  );
}

/**
 * "Play" shows only in the state "starting", and asks anew from the selected time. That does
 * nothing unless the time is exactly the start of a listed recording.
 */
function Transport({ controller, playback, recordings, ground }: PlayerProps & { ground: string }) {
  // Counts from 0, with -1 before the first. Of ten recordings, "previous" is off at -1 and 0,
  // "next" at 9; in an empty list both are off.
  const { state, currentIndex } = playback;
  return (
    <>
      <RoundButton
        glyph="arrow-left1"
        label="Previous¦the one before"
        disabled={currentIndex <= 0}
        onPress={() => controller.playPrev()}
      />
      {state === 'starting' ? (
        <RoundButton glyph="play3" label="Play" ground={ground} onPress={() => controller.playSelected()} />
      ) : (
        <RoundButton glyph="pause2" label="Stop¦end it now" ground={ground} onPress={() => controller.stopPlayback()} />
      )}
      <RoundButton
        glyph="arrow-right1"
        label="Next¦the one after"
        disabled={currentIndex >= recordings.files.length - 1}
        onPress={() => controller.playNext()}
      />
    </>
  );
}

/**
 * Figures of equal width keep the line from shifting as the time changes.
 */
function Info({ text }: { text: string }) {
  return (
    <Text maxFontSizeMultiplier={1.3} variant="note" weight="semibold" tone="white" style={styles.figures}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  area: { overflow: 'hidden', backgroundColor: CAMERA_COLORS.stage },
  badge: { position: 'absolute', top: 8, right: 8 },
  foot: { position: 'absolute', right: 0, bottom: 0, left: 0, pointerEvents: 'box-none' },
  controls: { flexDirection: 'row', justifyContent: 'center', gap: 16, paddingBottom: 4, pointerEvents: 'box-none' },
  info: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 10,
    paddingVertical: 3,
    backgroundColor: SHADE,
  },
  figures: { fontVariant: ['tabular-nums'] },
});
