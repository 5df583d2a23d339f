/*
 * Shows the small picture of a file over a glyph for its type. Once the picture has loaded, the
 * glyph goes and a video gets a play mark, unless an action is working on the file; then a veil
 * covers the box.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { TONES, useTones } from '@/kit';

import { getFileUrls } from '../api/storage';
import { SHADE, Veil } from '../frame/overlays';
import type { CameraFileEntry } from './entries';
import { TYPE_GLYPHS } from './look';

/** As wide as its place. A glyph stands in until the picture has come, and where it does not. */
export function FileThumb({ entry, busy }: { entry: CameraFileEntry; busy: boolean }) {
  const { colors, quiet } = useTones();
  const address = getFileUrls(entry.path).thumb_url;
  // Holds the address that has loaded rather than a yes or no. If the component is given another
  // entry, the addresses differ and the glyph is back at once, with no reset needed.
  const [loaded, setLoaded] = useState<string>();
  const isLoaded = loaded === address;
  return (
    <View style={[styles.box, { backgroundColor: colors.surfaceSecondary }]}>
      {!isLoaded && <Icon name={TYPE_GLYPHS[entry.type]} size={24} color={quiet} />}
      <Image
        aria-hidden
        source={{ uri: address }}
        // Android would otherwise hold every picture in its full size.
        resizeMethod="resize"
        onLoad={() => setLoaded(address)}
        style={StyleSheet.absoluteFill}
      />
      {isLoaded && entry.type === 'video' && !busy && (
        <View style={styles.play}>
          <Icon name={TYPE_GLYPHS.video} size={12} color={TONES.white} />
        </View>
      )}
      {busy && <Veil />}
    </View>
  );
}

/**
 * The height follows from the width: a box 72 wide is about 52 high.
 */
const styles = StyleSheet.create({
  box: { aspectRatio: 1 / 0.72, borderRadius: 8, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  play: { padding: 6, borderRadius: 12, backgroundColor: SHADE },
});
