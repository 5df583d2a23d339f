/*
 * Asks for an identifier and a label, then creates a simulated accessory for one model on one
 * vehicle. `create` runs `make` through `write`; on success `offer` receives the key that `make`
 * returned and asks whether to open it.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useWrite } from '@/core/state/write';
import { Editor, FormField } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { IOT_GLYPHS } from '../../kit';
import { simulator } from './simulator';

interface SimulatedFormProps {
  model: string;
  vindex: number;
  /** The vehicle's name. */
  tag: string;
  /** Shows the new accessory. */
  onOpen: (key: string) => void;
  onClose: () => void;
}

export function SimulatedForm({ model, vindex, tag, onOpen, onClose }: SimulatedFormProps) {
  const t = useT();
  const title = t('Accessory installation');
  const { write, busy } = useWrite();
  const [deviceid, setDeviceid] = useState('');
  const [label, setLabel] = useState('');
  // `simulator` is passed uncalled: `useState` runs it on the first render and keeps the function
  // it gives. That function remembers what the vehicle had before the first try. Made anew on each
  // render, it would forget this, and a second try after a lost answer could create a second
  // accessory.
  const [make] = useState(simulator);

  const offer = (key: string) =>
    Alert.alert(title, t('Simulated accessory created.'), [
      { text: t('Close'), style: 'cancel' },
      { text: t('Open it'), onPress: () => onOpen(key) },
    ]);
  // Trimmed before `make`, which later looks for an accessory with exactly this identifier and
  // label: ' Spare ' is sent and searched for as 'Spare'.
  const create = () =>
    write(() => make({ vindex, model, deviceid: deviceid.trim(), label: label.trim() }), {
      title,
      refused: 'Failed',
      unreachable: MAY_EXIST,
      done: offer,
      back: onClose,
    });

  return (
    <Editor
      title={model}
      subtitle={tag}
      changed={Boolean(deviceid || label)}
      saving={busy}
      saveTitle={t('Create')}
      onSave={create}
      onClose={onClose}
    >
      <Notice glyph={IOT_GLYPHS.sim}>
        {t('This creates a SIMULATED accessory. A real one appears on its own as soon as the tracker reports it.')}
      </Notice>
      <FormField
        label="Identifier"
        hint="Serial or MAC of the accessory. Optional on a simulated one."
        value={deviceid}
        onChange={setDeviceid}
      />
      <FormField
        label="Label¦name of a device"
        hint="What it will be called on screen."
        value={label}
        onChange={setLabel}
        autoCapitalize="sentences"
      />
    </Editor>
  );
}
