import { StyleSheet, View } from 'react-native';

import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { centred } from '@/kit';
import { Video } from '@/platform/video';

import { FullScreenControls } from '../../frame/full_screen';
import { Veil } from '../../frame/overlays';
import { useSideways } from '../../frame/turning';
import { titleOf } from '../entries';
import { Stage, Unplayable, useAttempts, ViewerBar, type ViewerProps } from './parts';
import { CaptionedMap } from './place';

export function VideoViewer(props: ViewerProps) {
  const { entry, onClose } = props;
  const t = useT();
  const sideways = useSideways();
  const { address, loading, failed, onLoad, onError } = useAttempts(entry);
  return (
    <Overlay label={titleOf(entry)} onClose={onClose}>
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
    </Overlay>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: 'center' },
  box: { width: '100%', aspectRatio: 4 / 3, flexShrink: 1 },
  whole: { flex: 1 },
});
