import { useEffect, useEffectEvent, useRef } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useBack } from '@/core/navigation/use_back';
import { centred } from '@/kit';
import { holdFocus } from '@/platform/keyboard_focus';
import { Video } from '@/platform/video';

import { FullScreenControls } from '../../frame/full_screen';
import { Veil } from '../../frame/overlays';
import { useSideways } from '@/kit/frame/turning';
import { titleOf } from '../entries';
import { Stage, Unplayable, useAttempts, ViewerBar, type ViewerProps } from './parts';
import { CaptionedMap } from './place';

/** Lies over the screen, and is no `Overlay`: a window of its own would keep Android's status bar when the phone turns. */
export function VideoViewer(props: ViewerProps) {
  const { entry, onClose } = props;
  const t = useT();
  const sideways = useSideways();
  const { address, loading, failed, onLoad, onError } = useAttempts(entry);
  const frame = useRef<View>(null);
  const close = useEffectEvent(onClose);
  useBack(true, onClose);
  useEffect(() => (frame.current ? holdFocus(frame.current, () => close()) : undefined), []);
  return (
    <View ref={frame} role="dialog" accessibilityLabel={titleOf(entry)} style={StyleSheet.absoluteFill}>
      <StatusBar barStyle="light-content" />
      <Stage edgeToEdge={sideways}>
        {/* The player keeps its place when the phone turns, or the clip would begin anew. */}
        <View style={[styles.middle, !sideways && centred]}>
          <View style={sideways ? styles.whole : styles.box}>
            {failed ? (
              <Unplayable text={t('Cannot open video.')} />
            ) : (
              <Video
                key={address}
                address={address}
                autoplay
                controls
                accessibilityLabel={entry.filename}
                onStatus={(status) => status === 'ready' && onLoad()}
                onError={onError}
                style={StyleSheet.absoluteFill}
              />
            )}
            {loading && <Veil />}
          </View>
          {!sideways && <CaptionedMap entry={entry} />}
        </View>
        {sideways ? <FullScreenControls onBack={onClose} /> : <ViewerBar {...props} address={address} />}
      </Stage>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: 'center' },
  box: { width: '100%', aspectRatio: 4 / 3, flexShrink: 1 },
  whole: { flex: 1 },
});
