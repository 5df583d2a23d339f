import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { failureInWords } from '@/core/server/failure_texts';
import { isSame } from '@/core/state/likeness';
import { useLoad } from '@/core/state/load';
import { Block, Button, NumberField, readNumber, Text } from '@/kit';

import { interpolateCalibration, type CalibrationPoint } from '../api/calibration';
import type { TankChoice } from './tank_page';

interface ProbeProps {
  tank: TankChoice;
  /** The table that shows; a result of an earlier one is gone. */
  points: readonly CalibrationPoint[] | undefined;
}

/** Asks the server how many litres a reading stands for. */
export function Probe({ tank, points }: ProbeProps) {
  const t = useT();
  const [asked, setAsked] = useState<{ reading: number; points: ProbeProps['points']; turn: number }>();
  const isAsked = asked !== undefined && isSame(asked.points, points);
  const { data, loading, failed } = useLoad(isAsked ? [tank.id, asked.reading, asked.turn] : null, () =>
    interpolateCalibration(tank.id, asked?.reading ?? 0),
  );

  const change = (text: string) => {
    tank.tryReading(text);
    // The same number in another writing keeps its result.
    if (readNumber(text).value !== asked?.reading) setAsked(undefined);
  };
  const ask = () => {
    const { value } = readNumber(tank.tried);
    if (value !== undefined) setAsked({ reading: value, points, turn: (asked?.turn ?? 0) + 1 });
  };
  return (
    <Block title={t('Try a value')}>
      <View style={styles.row}>
        <View style={styles.field}>
          <NumberField
            placeholder={t('Sensor value')}
            value={tank.tried}
            onChange={change}
            onSubmit={ask}
            error={failed && t(failureInWords(failed, { refused: 'Failed' }))}
          />
        </View>
        <Button title="=" loading={loading} onPress={ask} style={styles.button} />
        <Text accessibilityLiveRegion="polite" numberOfLines={1} weight="bold" style={styles.result}>
          {data === undefined || data === null ? '—' : `${data} L`}
        </Text>
      </View>
    </Block>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  field: { flex: 1, minWidth: 0 },
  button: { minHeight: 47 },
  result: { minWidth: 80, lineHeight: 47, textAlign: 'right' },
});
