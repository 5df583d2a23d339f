import { useT } from '@/core/i18n';
import { Block, FormSwitch, NumberField, SelectField } from '@/kit';

import { AUTOARM_OUTPUTS, ODO_SOURCES, OUTPUT_PORTS, SOS_INPUT_TYPES, SOS_INPUTS } from '../options';
import { isClone } from '../rules';
import { CameraChannels } from './camera_channels';
import type { StepProps } from './step';

export function EquipmentStep({ setup }: StepProps) {
  const t = useT();
  return (
    <>
      <Block title={t('Odometer')}>
        <SelectField label="Odometer Source" glyph="schedule1" {...setup.choice('odo_source', ODO_SOURCES, 0)} />
        <FormSwitch
          label="FMS & CAN Bus"
          hint="Reads the vehicle bus instead of the tracker sensors"
          {...setup.flag('canbus')}
        />
        <NumberField
          {...setup.figure('odometer')}
          hint="Dashboard reading. The server keeps the travelled distance apart"
        />
      </Block>
      <Block title={t('Outputs')}>
        <SelectField label="Immobilizer output" glyph="stack" {...setup.choice('x_immo', OUTPUT_PORTS, 0)} />
        {!isClone(setup.record) && (
          <SelectField label="Buzzer output" glyph="bell1" {...setup.choice('x_buzzer', OUTPUT_PORTS, 0)} />
        )}
      </Block>
      <Block title={t('Accessories')}>
        <FormSwitch label="Driver ID Reader" {...setup.flag('x_driverid')} />
        {setup.flag('x_driverid').value && (
          <SelectField label="Auto arming output" glyph="lock" {...setup.choice('x_autoarm', AUTOARM_OUTPUTS, 0)} />
        )}
        <FormSwitch label="Digital Camera" {...setup.flag('camera')} />
        {setup.flag('camera').value && <CameraChannels setup={setup} />}
        <FormSwitch label="LCA Alarm" {...setup.flag('car_alarm')} />
        <SelectField label="SOS Button" glyph="warning" {...setup.choice('sos_input', SOS_INPUTS, 0)} />
        <SelectField label="SOS input type" glyph="warning" {...setup.choice('sos_input_type', SOS_INPUT_TYPES)} />
      </Block>
    </>
  );
}
