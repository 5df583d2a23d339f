import { useRef } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { changeRecord } from '@/core/state/record_writes';
import { agreeToUndo, useWrite } from '@/core/state/write';
import { Editor, FormField, IconButton, NumberField, UI_GLYPHS, useTones, type PickerOption } from '@/kit';
import { Segments } from '@/kit/fields/choices';
import { FieldFrame } from '@/kit/fields/field_frame';

import { findFuelProfile, updateFuelProfile, type FuelProfile } from '../api/fuel_profiles';
import { draftOf, LIMITS, profileOf } from './profile_draft';

const UNITS = [
  { value: 1, label: 'Liters' },
  { value: 2, label: 'Gallons' },
] satisfies readonly PickerOption<number>[];

const TANKS = [
  { value: 1, label: '1 tank' },
  { value: 2, label: '2 tanks' },
] satisfies readonly PickerOption<number>[];

/** A volume says nothing without its unit, nor the second one without its tank. */
const TOGETHER = [
  { kinds: ['unit'], fields: ['volume', 'volume2'] },
  { kinds: ['total_cuves'], fields: ['volume2'] },
] as const;

interface ProfileFormProps {
  profile: FuelProfile;
  onStored: (profile: FuelProfile) => void;
  onEnded: () => void;
  onDelete: () => void;
  onClose: () => void;
}

export function ProfileForm({ profile, onStored, onEnded, onDelete, onClose }: ProfileFormProps) {
  const t = useT();
  const { error } = useTones();
  const opened = draftOf(profile);
  const { values, field, changed } = useDraft(profile.oid, opened);
  const sent = useRef(new Map<string, unknown[]>());
  const { write, busy } = useWrite();
  const unit = values.unit === 2 ? 'gal' : 'L';

  const save = () => {
    const edited = profileOf(values, profile);
    if (typeof edited === 'string') return Alert.alert(t('Error'), t(edited));
    const was = profileOf(opened, profile);
    const change = {
      of: profile.oid,
      was: typeof was === 'string' ? profile : was,
      edited,
      read: () => findFuelProfile(profile.oid),
      send: updateFuelProfile,
      sent: sent.current,
      together: TOGETHER,
    };
    write(
      (agree) =>
        changeRecord<FuelProfile>({
          ...change,
          undo: agreeToUndo<FuelProfile>(agree, t, profile.name, ({ unit: one }) =>
            t(UNITS.find(({ value }) => value === one)?.label),
          ),
        }),
      {
        about: profile.name,
        refused: 'Server refused the request.',
        ended: onEnded,
        done: onStored,
        back: onClose,
      },
    );
  };

  return (
    <Editor
      title={t('Edit fuel profile')}
      about={profile.name}
      changed={changed}
      saving={busy}
      onSave={save}
      onClose={onClose}
      actions={<IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={onDelete} />}
    >
      <FormField label="Model name" {...field('name')} autoCapitalize="sentences" />
      <FieldFrame label="Unit">
        <Segments options={UNITS} {...field('unit')} />
      </FieldFrame>
      <FieldFrame label="Tanks">
        <Segments options={TANKS} {...field('tanks')} />
      </FieldFrame>
      <NumberField label="Tank 1 capacity" unit={unit} {...field('volume')} {...LIMITS.volume} />
      {values.tanks === 2 && (
        <NumberField label="Tank 2 capacity" unit={unit} {...field('volume2')} {...LIMITS.volume2} />
      )}
      <NumberField label="Calibration precision (%)" {...field('precision')} {...LIMITS.precision} />
      <NumberField label="Sensor input #" {...field('input')} {...LIMITS.input} />
    </Editor>
  );
}
