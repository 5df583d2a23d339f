import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, FormField, FormSwitch, InfoRow, NumberField, SelectField, Text } from '@/kit';

import { numberValue } from '../../api/trackers/device_config';
import { DEV_GLYPHS } from '../../kit';
import { FREE_SERVICE_MODE, labelIn, MOVING_INTERVALS, PARKED_INTERVALS, SAT_MODES, SERVICE_MODES } from '../options';
import type { StepProps } from './step';

export function ReportingStep({ setup }: StepProps) {
  const t = useT();
  const { vt_mode, intervals, static_intervals } = setup.record;
  return (
    <>
      <Block title={t('Service mode')}>
        <SelectField label="Service mode" glyph={DEV_GLYPHS.setting} {...setup.choice('vt_mode', SERVICE_MODES)} />
        <SelectField label="Satellite" glyph="signal" {...setup.choice('sat_mode', SAT_MODES)} />
      </Block>
      <Block title={t('Reporting rate')}>
        {numberValue(vt_mode, 0) === FREE_SERVICE_MODE ? (
          <>
            <SelectField label="Moving interval" glyph="clock" {...setup.choice('intervals', MOVING_INTERVALS)} />
            <SelectField
              label="Parked interval"
              glyph="clock"
              {...setup.choice('static_intervals', PARKED_INTERVALS)}
            />
          </>
        ) : (
          <View>
            <InfoRow label="Moving" value={t(labelIn(MOVING_INTERVALS, intervals))} />
            <InfoRow label="Parked" value={t(labelIn(PARKED_INTERVALS, static_intervals))} />
            <Text variant="note" tone="quiet">
              {t('Set by the service mode')}
            </Text>
          </View>
        )}
        <NumberField
          {...setup.figure('equi_distance')}
          hint="Distance in metres between two reports. 0 = time based only"
        />
        <NumberField {...setup.figure('speed')} />
      </Block>
      <Block title={t('Sleep mode')}>
        <FormSwitch label="Sleep mode" {...setup.flag('sleep_mode')} />
        <FormField label="Sleep start" {...setup.text('sleep_start')} placeholder="21:00" />
        <FormField label="Sleep end" {...setup.text('sleep_end')} placeholder="06:00" />
        <FormSwitch
          label="Ignition Filter"
          hint="Ignores position reports while the engine is off"
          {...setup.flag('acc_filter')}
        />
        <FormSwitch
          label="International Roaming"
          hint="Required when the vehicle crosses a border"
          {...setup.flag('roaming')}
        />
      </Block>
    </>
  );
}
