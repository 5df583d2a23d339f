import { useState, type ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { useTones } from '@/kit';
import { Avatar } from '@/kit/widgets/marks';

import { driverPhotoUrl, type Driver } from '../api/drivers';
import { driverColor } from './driver_color';

export function DriverAvatar({ driver }: { driver: Driver }) {
  return (
    <RoundPhoto uri={driverPhotoUrl(driver.pic)} size={40}>
      <Avatar name={driver.drivername} color={driverColor(driver)} />
    </RoundPhoto>
  );
}

interface RoundPhotoProps {
  uri: string | undefined;
  size: number;
  /** Shows where there is no photo, and until it has come. */
  children: ReactNode;
}

export function RoundPhoto({ uri, size, children }: RoundPhotoProps) {
  const { colors } = useTones();
  const [shown, setShown] = useState<string>();
  return (
    <View aria-hidden style={[styles.circle, { width: size, height: size, borderRadius: size / 2 }]}>
      {children}
      {uri && (
        <Image
          source={{ uri }}
          // A phone's photos have thousands of times the points that show here.
          resizeMethod="resize"
          onLoad={() => setShown(uri)}
          // Behind a picture that can be seen through.
          style={[StyleSheet.absoluteFill, shown === uri && { backgroundColor: colors.surfaceSecondary }]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ circle: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' } });
