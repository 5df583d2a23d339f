import { useT } from '@/core/i18n';
import { NumberField, SelectField, Text } from '@/kit';
import { Block } from '@/kit/records/cards';

import { numberValue, type TankModel } from '../../api/trackers/device_config';
import { FUEL_METERS } from '../options';
import type { StepProps } from './step';

const SOURCE = { none: -1, mileage: 0, gauge: 1, can: 3, tankProfile: 4, level: 5 };
const WITH_VOLUME = [SOURCE.gauge, SOURCE.can, SOURCE.level];

export function FuelStep({ setup, tanks }: StepProps) {
  const t = useT();
  const source = numberValue(setup.record.fuel_meter, SOURCE.none);
  const chooseTank = (id: number) => {
    const volume = tanks.options.find((tank) => tank.id === id)?.volume ?? 0;
    setup.set({ tank_model: id, ...(volume > 0 && { tank_volume: volume }) });
  };
  return (
    <Block title={t('Fuel')}>
      <SelectField
        label="Fuel measured on"
        glyph="fuelpump"
        {...setup.choice('fuel_meter', FUEL_METERS, SOURCE.none)}
      />
      {source === SOURCE.tankProfile && (
        <SelectField
          label="Tank profile"
          glyph="bubble2"
          options={tanks.options.map((tank) => ({ value: tank.id, label: labelOf(tank) }))}
          value={numberValue(setup.record.tank_model, 0)}
          placeholder={t('Select...')}
          onChange={chooseTank}
          onOpen={tanks.retry}
          searchable
        />
      )}
      {WITH_VOLUME.includes(source) && <NumberField {...setup.figure('tank_volume')} />}
      {source === SOURCE.gauge && (
        <>
          <NumberField {...setup.figure('tank_full')} />
          <NumberField {...setup.figure('tank_empty')} />
        </>
      )}
      {source === SOURCE.can && <NumberField {...setup.figure('fuel_coef')} />}
      {source === SOURCE.mileage && <NumberField {...setup.figure('cons_factor')} />}
      {source > 0 && (
        <NumberField
          {...setup.figure('fuel_alarm')}
          hint="Between 2 and 100. Triggers a theft alert below this sudden drop"
        />
      )}
      {source === SOURCE.none && (
        <Text variant="small" tone="quiet">
          {t('Fuel is not managed on this vehicle. Pick a measurement source to configure it.')}
        </Text>
      )}
    </Block>
  );
}

const labelOf = ({ name, volume }: TankModel) => (volume > 0 ? `${name} (${volume} l)` : name);
