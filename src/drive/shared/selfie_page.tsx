import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { CameraPage } from '../pages/camera_page';

interface SelfiePageProps extends Omit<ComponentProps<typeof CameraPage>, 'hidden' | 'style'> {
  /** Shows the picture, so far from the top, with what lies on it. Without it the page works unseen. */
  preview?: { top: number; badge: ReactNode };
}

/** A page that watches who holds the phone. */
export function SelfiePage({ preview, ...page }: SelfiePageProps) {
  return (
    <View style={preview ? [styles.preview, { top: preview.top }] : styles.away} pointerEvents="none">
      <CameraPage {...page} hidden={!preview} style={styles.picture} />
      {preview && <View style={styles.badge}>{preview.badge}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  away: { position: 'absolute' },
  preview: { position: 'absolute', zIndex: 1, right: 0, width: 120, height: 90, borderRadius: 8, overflow: 'hidden' },
  picture: { flex: 1 },
  badge: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    maxWidth: '100%',
    paddingHorizontal: 4,
    paddingVertical: 2,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
});
