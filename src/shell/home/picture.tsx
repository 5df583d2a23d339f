import { useEffect, useState, type ReactNode } from 'react';
import { Image, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { networkStatus } from '@/core/server/network_status';

interface PictureProps {
  uri: string;
  /** What stands there until the picture has come, and when it does not come. */
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A decorative picture of a web site; the texts beside it say what it is about. */
export function Picture({ uri, children, style }: PictureProps) {
  const [failed, setFailed] = useState<string>();
  useEffect(() => networkStatus.subscribe((isConnected) => isConnected && setFailed(undefined)), []);
  return (
    <View aria-hidden style={[styles.frame, style]}>
      {children}
      {uri && uri !== failed ? (
        <Image
          source={{ uri }}
          resizeMode="cover"
          onError={() => setFailed(uri)}
          style={[StyleSheet.absoluteFill, styles.picture]}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
});
