import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, Figure } from '@/kit';

import { Led } from '../gauges/led';
import { ageOf, type LiveState } from '../live_state';
import { DK } from '../palette';

/** In seconds. */
const DAY = 86_400;

const isOn = (value: number | undefined) => (value === undefined ? undefined : value === 1);
const isAny = (value: number | undefined) => (value === undefined ? undefined : value > 0);

export function InputsOutputs({ live = {} }: { live?: LiveState }) {
  const t = useT();
  const { fuel, level, batt, dt = '' } = live;
  // The time alone would pass for one of today.
  const updated = (ageOf(live) ?? 0) < DAY ? dt.slice(11, 19) : dt.slice(0, 10);
  const percent = (value: number | undefined) => (value === undefined ? undefined : `${value}%`);
  return (
    <Block title={t('Inputs / Outputs')} sign={{ glyph: 'flip', color: DK.border }}>
      <View style={styles.lamps}>
        <Led label="ACC" on={isOn(live.acc)} />
        <Led label="ENGINE" on={isOn(live.eng)} />
        <Led label="GPS" on={isAny(live.sat)} />
        <Led label="GSM" on={isAny(live.gprs)} color={DK.neon} />
        <Led label="FUEL" on={fuel === undefined && level === undefined ? undefined : true} color={DK.amber} />
        <Led label="IN1" on={isOn(live.in1)} />
        <Led label="IN2" on={isOn(live.in2)} />
        <Led label="OUT1" on={isOn(live.ou1)} color={DK.amber} />
        <Led label="OUT2" on={isOn(live.ou2)} color={DK.amber} />
        <Led label="OUT3" on={isOn(live.ou3)} color={DK.amber} />
      </View>
      <View style={styles.values}>
        <Figure label="Fuel" value={percent(level) ?? fuel ?? '--'} />
        <Figure label="Battery" value={percent(batt) ?? '--'} />
        <Figure label="Last update" value={updated || dt || '--'} />
      </View>
    </Block>
  );
}

const styles = StyleSheet.create({
  lamps: { flexDirection: 'row', flexWrap: 'wrap' },
  values: { flexDirection: 'row' },
});
