import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { CameraFileEntry } from '../entries';
import { ImageViewer } from './image_viewer';
import type { ViewerProps } from './parts';
import { VideoViewer } from './video_viewer';

interface WithViewerProps extends Pick<ViewerProps, 'actions' | 'onClose'> {
  entry: CameraFileEntry | undefined;
  busy: readonly string[];
  children: ReactNode;
}

/** Shows a file over the screen, but not while another one, opened by a notification, stands above. */
export function WithViewer({ entry, busy, children, ...viewer }: WithViewerProps) {
  const shown = useIsFocused() ? entry : undefined;
  const Viewer = shown?.type === 'image' ? ImageViewer : VideoViewer;
  // Neither a screen reader nor the keyboard is to wander into what lies under a clip.
  const covered = shown && shown.type !== 'image' && { 'aria-hidden': true, inert: true };
  return (
    <View style={styles.fill}>
      {/* Android would drop a view without these properties, and move all of its children when they come. */}
      <View collapsable={false} style={styles.fill} {...covered}>
        {children}
      </View>
      {shown && <Viewer key={shown.path} entry={shown} busy={busy.includes(shown.path)} {...viewer} />}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
