import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { FormField, Look, NumberField, OldNotice, OverlayScreen, SaveBar, SelectField, Text } from '@/kit';

import type { Affordance, AffordanceParam, IotInstance } from '../../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../../kit';
import { nameOfPart, rangeOf } from '../catalog/affordance_text';
import { isNumeric, isWhole, presetsOf, readParams } from './param_values';
import type { IotObject } from './use_object';

interface ParamFormProps {
  /** An action to run, or an event of a simulated accessory. */
  of: Affordance;
  instance: IotInstance;
  object: IotObject;
  onClose: () => void;
}

export function ParamForm({ of, instance, object, onClose }: ParamFormProps) {
  const t = useT();
  const [typed, setTyped] = useState(() => presetsOf(of.params));
  const isEvent = of.kind === 'EVENT';
  const isReal = !instance.simulated;

  const send = () => {
    const { values, missing, malformed } = readParams(of.params, typed);
    const told = missing.length ? missing : malformed;
    if (told.length) {
      const why = t(missing.length ? 'Required parameter' : 'Malformed form');
      return Alert.alert(t('IoT Manager'), `${why}: ${told.join(', ')}`);
    }
    if (isEvent) object.emit(of, values, onClose);
    else object.run(of, values, { back: onClose });
  };

  const subtitle = isEvent ? t('Simulated event') : isReal ? `${t('Sent to')} ${instance.tag}` : t('Simulation');
  return (
    <Look value={{ accent: isEvent ? IOT_COLORS.simulated : IOT_ACCENT }}>
      <OverlayScreen
        title={nameOfPart(of)}
        subtitle={subtitle}
        onClose={onClose}
        bar={isReal && <OldNotice text={t('This command goes to the real hardware.')} />}
        footer={
          <SaveBar
            title={t(isEvent ? 'Emit' : 'Run')}
            glyph={isEvent ? IOT_GLYPHS.sim : IOT_GLYPHS.play}
            saving={object.busy}
            onPress={send}
          />
        }
      >
        {of.params.length ? null : <Text tone="quiet">{t('This affordance takes no parameter.')}</Text>}
        {of.params.map((param) => (
          <ParamField
            key={param.id}
            of={param}
            value={typed[param.id] ?? ''}
            onChange={(text) => setTyped((last) => ({ ...last, [param.id]: text }))}
          />
        ))}
      </OverlayScreen>
    </Look>
  );
}

interface ParamFieldProps {
  of: AffordanceParam;
  value: string;
  onChange: (text: string) => void;
}

function ParamField({ of, value, onChange }: ParamFieldProps) {
  const t = useT();
  const { required, allowed, data_type, descript } = of;
  const field = {
    label: `${t(nameOfPart(of))}${required ? ' *' : ''}`,
    hint: [rangeOf(of), descript].filter(Boolean).join(' — '),
    value,
    onChange,
  };
  if (!allowed.length) {
    return isNumeric(of) ? (
      <NumberField {...field} placeholder={data_type} whole={isWhole(of)} />
    ) : (
      <FormField {...field} placeholder={data_type} />
    );
  }
  const options = allowed.map((one) => ({ value: one, label: one }));
  return (
    <SelectField
      {...field}
      options={required ? options : [{ value: '', label: '—' }, ...options]}
      placeholder={value || undefined}
    />
  );
}
