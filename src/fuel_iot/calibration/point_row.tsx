import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { ListRow, Pill, Pills, Text } from '@/kit';

import type { CalibrationPoint } from '../api/calibration';
import { IOT_COLORS } from '../kit';
import { fallsAt, pointText } from './points';

interface PointRowProps {
  points: readonly CalibrationPoint[];
  position: number;
  onPress?: () => void;
  onLongPress?: () => void;
}

export function PointRow({ points, position, ...presses }: PointRowProps) {
  const t = useT();
  const point = points[position]!;
  return (
    <ListRow
      left={
        <Text variant="caption" tone="quiet" style={styles.position}>
          {position + 1}
        </Text>
      }
      title={pointText(point)}
      right={
        <Pills>
          {point.temperature_ref === null ? null : (
            <Pill title={`${point.temperature_ref}°`} color={IOT_COLORS.plain} />
          )}
          {fallsAt(points, position) && <Pill title={t('Decreasing')} color={IOT_COLORS.bad} />}
        </Pills>
      }
      {...presses}
    />
  );
}

const styles = StyleSheet.create({ position: { width: 24, textAlign: 'center' } });
