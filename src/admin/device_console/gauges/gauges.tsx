import { Rect } from 'react-native-svg';

import { useT, type TextKey } from '@/core/i18n';

import { DK } from '../palette';
import { Dial, Gauge, WIDTH } from './dial';
import { signalBars } from './signal_bars';
import { useMovingValue } from './moving_value';

interface ArcGaugeProps {
  label: TextKey;
  /** Left out while it isn't known. */
  value?: number;
  max: number;
  unit: string;
  color: string;
  /** The value needs attention. */
  warn?: boolean;
}

/** A value that moves to where it is. */
export function ArcGauge({ label, value, max, unit, color, warn }: ArcGaugeProps) {
  const shown = useMovingValue(value ?? 0);
  const isKnown = value !== undefined;
  return (
    <Gauge label={label} reading={isKnown ? `${value} ${unit}` : '--'}>
      <Dial
        share={isKnown ? shown / max : undefined}
        color={warn ? DK.red : color}
        pointed
        value={isKnown ? shown.toFixed(Number.isInteger(shown) ? 0 : 1) : '--'}
        below={{ text: unit }}
      />
    </Gauge>
  );
}

/** As many satellites as fill the arc. */
const MOST_SATELLITES = 16;

export function SatGauge({ count, fix }: { count?: number; fix: boolean }) {
  const value = String(count ?? '--');
  const note = fix ? 'FIX' : 'SAT';
  return (
    <Gauge label="GPS" reading={`${value} ${note}`}>
      <Dial
        share={count === undefined ? undefined : count / MOST_SATELLITES}
        color={fix ? DK.green : count ? DK.amber : DK.red}
        value={value}
        below={{ text: note, color: fix ? DK.green : undefined }}
      />
    </Gauge>
  );
}

const BARS = [0, 1, 2, 3, 4];
const FOOT = 0.72 * WIDTH;

/** The strength of the mobile network: dBm below 0, else a number of bars. */
export function SignalMeter({ level }: { level?: number }) {
  const t = useT();
  const lit = level === undefined ? 0 : signalBars(level);
  const color = lit >= 3 ? DK.green : DK.amber;
  return (
    <Gauge label="GSM" reading={level === undefined ? t('Unknown') : `${lit}/${BARS.length}`}>
      {BARS.map((bar) => {
        const height = 12 + 11 * bar;
        return (
          <Rect
            key={bar}
            x={(WIDTH - 70) / 2 + 15 * bar}
            y={FOOT - height}
            width={10}
            height={height}
            rx={2}
            fill={bar < lit ? color : DK.track}
          />
        );
      })}
    </Gauge>
  );
}
