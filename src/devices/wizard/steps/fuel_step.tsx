import { useT } from '@/core/i18n';
import { Block, NumberField, SelectField, Text } from '@/kit';

import { numberValue, type TankModel } from '../../api/trackers/device_config';
import { isAsked, type Figure } from '../figures';
import { FUEL_METERS, FUEL_SOURCE } from '../options';
import type { StepProps } from './step';

export function FuelStep({ setup, tanks }: StepProps) {
  const t = useT();
  const source = numberValue(setup.record.fuel_meter, FUEL_SOURCE.none);
  const asks = (name: Figure) => isAsked(name, setup.record);
  const chooseTank = (id: number) => {
    const volume = tanks.options.find((tank) => tank.id === id)?.volume ?? 0;
    setup.set({ tank_model: id, ...(volume > 0 && { tank_volume: volume }) });
  };
  return (
    <Block title={t('Fuel')}>
      <SelectField
        label="Fuel measured on"
        glyph="fuelpump"
        {...setup.choice('fuel_meter', FUEL_METERS, FUEL_SOURCE.none)}
      />
      {source === FUEL_SOURCE.tankProfile && (
        <SelectField
          label="Tank profile"
          glyph="bubble2"
          options={tanks.options.map((tank) => ({ value: tank.id, name: nameOf(tank) }))}
          value={numberValue(setup.record.tank_model, 0)}
          placeholder={t('Select...')}
          onChange={chooseTank}
          onOpen={tanks.retry}
          searchable
        />
      )}
      {asks('tank_volume') && <NumberField {...setup.figure('tank_volume')} />}
      {asks('tank_full') && <NumberField {...setup.figure('tank_full')} />}
      {asks('tank_empty') && <NumberField {...setup.figure('tank_empty')} />}
      {asks('fuel_coef') && <NumberField {...setup.figure('fuel_coef')} />}
      {asks('cons_factor') && <NumberField {...setup.figure('cons_factor')} />}
      {asks('fuel_alarm') && (
        <NumberField
          {...setup.figure('fuel_alarm')}
          hint="Between 2 and 100. Triggers a theft alert below this sudden drop"
        />
      )}
      {source === FUEL_SOURCE.none && (
        <Text variant="small" tone="quiet">
          {t('Fuel is not managed on this vehicle. Pick a measurement source to configure it.')}
        </Text>
      )}
    </Block>
  );
}

const nameOf = ({ name, volume }: TankModel) => (volume > 0 ? `${name} (${volume} l)` : name);
