import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useEachSecond } from '@/core/time/each_second';
import { Block } from '@/kit';

import { ArcGauge, SatGauge, SignalMeter } from '../gauges/gauges';
import { ageOf, signalOf, type LiveState } from '../live_state';
import { DK } from '../palette';

/** Younger than this, in seconds, is now. */
const LIVE = 90;
/** Volts below which a tracker is about to fall silent. */
const LOW_VOLTAGE = 11;

export function LiveData({ live = {} }: { live?: LiveState }) {
  const t = useT();
  const age = useEachSecond(() => {
    const seconds = ageOf(live);
    return seconds === undefined ? '' : seconds < LIVE ? 'LIVE' : `${seconds}s`;
  });
  const pill = age === 'LIVE' ? { title: t('LIVE'), color: DK.green } : { title: age, color: DK.dim };
  const { spe = -1, vbatt, satView, sat = 0 } = live;
  // A vehicle that has never reported has one below 0.
  const speed = spe < 0 ? undefined : Math.round(spe);
  return (
    <Block title={t('Live data')} sign={{ glyph: 'meter', color: DK.border }} pill={age ? pill : undefined}>
      <View style={styles.gauges}>
        <ArcGauge label="Speed" value={speed} max={160} unit="km/h" color={DK.neon} />
        <ArcGauge
          label="Voltage"
          value={vbatt}
          max={30}
          unit="V"
          color={DK.violet}
          warn={vbatt !== undefined && vbatt < LOW_VOLTAGE}
        />
        <SatGauge count={satView} fix={sat > 0} />
        <SignalMeter level={signalOf(live)} />
      </View>
    </Block>
  );
}

const styles = StyleSheet.create({ gauges: { flexDirection: 'row', justifyContent: 'space-around', gap: 6 } });
