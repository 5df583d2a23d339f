/*
 * Asks for the parameters of an affordance and hands them on once they can be read. `presetsOf`
 * fills the fields, each field writes its text into `typed` under the parameter's id, and
 * `readParams` sorts the result on sending. The form neither talks to the server nor closes itself
 * after sending; both are left to the caller.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { FormField, Look, NumberField, OldNotice, OverlayScreen, SaveBar, SelectField, Text, UI_GLYPHS } from '@/kit';

import type { AffordanceParam } from '../../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../../kit';
import { nameOfPart, rangeOf } from '../catalog/affordance_text';
import { isNumeric, isWhole, presetsOf, readParams, type Typed } from './param_values';

/** By what the form's button says. */
const SUBMITS = {
  Run: { glyph: IOT_GLYPHS.play, accent: IOT_ACCENT },
  Emit: { glyph: IOT_GLYPHS.sim, accent: IOT_COLORS.simulated },
  Apply: { glyph: UI_GLYPHS.edit, accent: IOT_COLORS.simulated },
};

interface ParamFormProps {
  title: string;
  subtitle: string;
  params: readonly AffordanceParam[];
  /**
   * Picks the button's text, its glyph and the form's accent together.
   */
  submit: keyof typeof SUBMITS;
  /** It sets off something on a vehicle. */
  isReal?: boolean;
  busy: boolean;
  /**
   * Called only when no parameter is missing or malformed.
   */
  onSend: (values: Typed) => void;
  onClose: () => void;
}

/** Asks for what an accessory is to be told. */
export function ParamForm({ title, subtitle, params, submit, isReal, busy, onSend, onClose }: ParamFormProps) {
  const t = useT();
  // Presets are taken on the first render only, so a new `params` array later does not overwrite
  // what was typed.
  const [typed, setTyped] = useState(() => presetsOf(params));
  const { glyph, accent } = SUBMITS[submit];

  // Missing names are told before malformed ones, never both at once. With one missing and two
  // malformed, the first alert names the one; after that is filled in, the next names the two.
  const send = () => {
    const { values, missing, malformed } = readParams(params, typed);
    const told = missing.length ? missing : malformed;
    if (!told.length) return onSend(values);
    const why = t(missing.length ? 'Required parameter' : 'Malformed form');
    Alert.alert(t('IoT Manager'), `${why}: ${told.map((name) => t(name)).join(', ')}`);
  };

  return (
    <Look value={{ accent }}>
      <OverlayScreen
        title={title}
        subtitle={subtitle}
        onClose={onClose}
        bar={isReal && <OldNotice text={t('This command goes to the real hardware.')} />}
        footer={<SaveBar title={t(submit)} glyph={glyph} saving={busy} onPress={send} />}
      >
        {params.length ? null : <Text tone="quiet">{t('This affordance takes no parameter.')}</Text>}
        {params.map((param) => (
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

/**
 * Fixed choices win over the data type: a number with `allowed` values gets a list, and only
 * without them does `isNumeric` decide between a number field and a text field.
 */
function ParamField({ of, value, onChange }: ParamFieldProps) {
  const t = useT();
  const { required, allowed, data_type, descript } = of;
  // A range and a description give a note like "0 … 100 — Target level"; if one is missing, the
  // other stands without the dash.
  const field = {
    name: `${t(nameOfPart(of))}${required ? ' *' : ''}`,
    note: [rangeOf(of), t(descript)].filter(Boolean).join(' — '),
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
  // An optional parameter gets an extra empty choice in front, so that a pick can be taken back; a
  // required one does not.
  const options = allowed.map((one) => ({ value: one, name: one }));
  return (
    <SelectField
      {...field}
      options={required ? options : [{ value: '', name: '—' }, ...options]}
      placeholder={value || undefined}
    />
  );
}
