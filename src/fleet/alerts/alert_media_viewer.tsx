/*
 * Shows one picture or clip on a dark ground until the close button or the backdrop is pressed.
 * The type of the media chooses both the content and the frame: a square for a picture, and for a
 * clip a box whose height is 0.56 of its width. A picture keeps track of its own loading.
 */
import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, useWindowDimensions, View } from 'react-native';

import { Backdrop, Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { IconButton, Text, TONES, UI_GLYPHS } from '@/kit';

import { VideoPlayerView } from '../shared/video/video_player_view';
import type { Media } from './captures';

/**
 * Taken off once in total, so a centred frame has 12 on either side.
 */
const MARGIN = 24;

/** A capture over everything else. */
export function AlertMediaViewer({ media, onClose }: { media: Media; onClose: () => void }) {
  const window = useWindowDimensions();
  const side = Math.min(window.width, window.height) - MARGIN;
  // As wide as the window, unless that is lying on its side.
  const width = Math.min(window.width, (window.height - MARGIN) / 0.56);
  // A clip in a window of 400 by 800 gets 400 by 224. In one of 800 by 400 the height decides: 376
  // / 0.56 gives a width of about 671. The key on the picture makes another address start over at
  // "loading".
  return (
    <Overlay dark onClose={onClose}>
      <View style={styles.backdrop}>
        <Backdrop onPress={onClose} />
        <View
          style={
            media.type === 'video' ? [styles.video, { width, height: width * 0.56 }] : { width: side, height: side }
          }
        >
          {media.type === 'video' ? (
            <VideoPlayerView flvUrl={media.url} muted={false} style={StyleSheet.absoluteFill} />
          ) : (
            <Picture key={media.url} address={media.url} />
          )}
          <IconButton
            glyph={UI_GLYPHS.close}
            size={16}
            color={TONES.white}
            label="Close"
            onPress={onClose}
            style={styles.close}
          />
        </View>
      </View>
    </Overlay>
  );
}

function Picture({ address }: { address: string }) {
  const t = useT();
  // Only the callbacks of the image change this, so the image is mounted in every state, also
  // while the spinner shows.
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  return (
    <View style={styles.picture}>
      {state === 'loading' && <ActivityIndicator aria-label={t('Loading')} size="large" color={TONES.white} />}
      {state === 'failed' && <Text tone="white">{t('Loading failed')}</Text>}
      <Image
        accessibilityLabel={t('Camera')}
        source={{ uri: address }}
        resizeMode="contain"
        onLoad={() => setState('shown')}
        onError={() => setState('failed')}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

/**
 * The button has a dark ground of its own, so that the white glyph can be seen on a bright
 * picture.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000ee' },
  video: { borderRadius: 12, overflow: 'hidden' },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  close: { position: 'absolute', top: 8, right: 8, backgroundColor: '#000000a0' },
});
