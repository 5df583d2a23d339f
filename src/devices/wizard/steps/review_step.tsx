import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { text } from '@/core/server/read';
import { TONES } from '@/core/theme/tones';
import { Block, CardText, Chevron, InfoRow, Pill, RecordCard } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { numberValue } from '../../api/trackers/device_config';
import { DEV_COLORS } from '../../kit';
import {
  FUEL_METERS,
  labelIn,
  MOVING_INTERVALS,
  ODO_SOURCES,
  OUTPUT_PORTS,
  PARKED_INTERVALS,
  SERVICE_MODES,
  type Options,
} from '../options';
import { isClone } from '../rules';
import type { Setup } from '../setup';

interface ReviewStepProps {
  setup: Setup;
  saved: boolean;
  onDiagnose: () => void;
}

export function ReviewStep({ setup, saved, onDiagnose }: ReviewStepProps) {
  const t = useT();
  const { record } = setup;
  const shown = (name: string) => text(record[name]) || '—';
  const yesNo = (name: string) => t(setup.flag(name).value ? 'Yes' : 'No');
  const chosen = (name: string, options: Options) => t(labelIn(options, record[name]));
  const isActive = setup.flag('actived').value;
  return (
    <>
      {saved && (
        <Notice glyph="tnvchecked" color={TONES.green}>
          {t('Configuration saved')}
        </Notice>
      )}
      <Facts title="Device">
        <InfoRow label="Registration" value={shown('tag')} />
        <InfoRow label="Device serial" value={shown('vehiculeid')} />
        <InfoRow label="Device type" value={shown('dev_type')} />
        <InfoRow label="SIM number" value={shown('smsno')} />
        <InfoRow
          label="Active"
          value={<Pill title={t(isActive ? 'Yes' : 'No')} color={isActive ? TONES.green : TONES.gray} />}
        />
      </Facts>
      <Facts title="Network">
        <InfoRow label="Server IP" value={`${shown('gprs_ip')}:${shown('gprs_port')}`} />
        <InfoRow label="APN" value={shown('gprs_apn')} />
        <InfoRow label="Protocol" value={setup.flag('gprs_udp').value ? 'UDP' : 'TCP/IP'} />
        <InfoRow label="Roaming" value={yesNo('roaming')} />
      </Facts>
      <Facts title="Reporting¦how often the device sends">
        <InfoRow label="Service mode" value={chosen('vt_mode', SERVICE_MODES)} />
        <InfoRow label="Moving" value={chosen('intervals', MOVING_INTERVALS)} />
        <InfoRow label="Parked" value={chosen('static_intervals', PARKED_INTERVALS)} />
        <InfoRow label="Speed limit (km/h)" value={shown('speed')} />
      </Facts>
      <Facts title="Equipment">
        <InfoRow label="Odometer Source" value={chosen('odo_source', ODO_SOURCES)} />
        <InfoRow label="Immobilizer" value={chosen('x_immo', OUTPUT_PORTS)} />
        <InfoRow label="Buzzer" value={chosen('x_buzzer', OUTPUT_PORTS)} />
        <InfoRow label="Camera" value={yesNo('camera')} />
        {!isClone(record) && (
          <InfoRow label="Fuel measured on" value={t(labelIn(FUEL_METERS, numberValue(record.fuel_meter, -1)))} />
        )}
      </Facts>
      <RecordCard
        sign={{ glyph: 'tools', color: DEV_COLORS.diagnostic }}
        title={t('Open TORVANE DIAG')}
        marks={<Chevron />}
        onPress={onDiagnose}
      >
        <CardText lines={2}>{t('Check live data, test the actuators and the camera')}</CardText>
      </RecordCard>
    </>
  );
}

function Facts({ title, children }: { title: TextKey; children: ReactNode }) {
  const t = useT();
  return (
    <Block title={t(title)}>
      <View>{children}</View>
    </Block>
  );
}
