import { useState } from 'react';

import { useT } from '@/core/i18n';
import { updateGeozone, type Geozone } from '@/fleet/api/geozones';
import { FormField, FormSwitch } from '@/kit';
import { RecordEditor, type Editing } from '@/kit/records/records';

import { LimitField, limitFault, limitTexts, readLimits } from './zone_limits';
import { ZoneColorField, ZoneTypeField } from './zone_look';

/** All of a zone but its shape, which goes back as it came. */
export function GeozoneEditor({ zone, editing }: { zone: Geozone; editing: Editing<Geozone> }) {
  const t = useT();
  const [form, setForm] = useState(zone);
  const [limits, setLimits] = useState(() => limitTexts(zone));
  const set = (change: Partial<Geozone>) => setForm((last) => ({ ...last, ...change }));
  const read = readLimits(limits);
  const record = { ...form, ...read };
  const isChanged = (Object.keys(zone) as (keyof Geozone)[]).some((name) => record[name] !== zone[name]);

  return (
    <RecordEditor
      title={t('Edit zone')}
      editing={editing}
      changed={isChanged || !read}
      lacking={form.name.trim() ? limitFault(limits, t) : 'Name is required.'}
      record={record}
      create={updateGeozone}
      update={updateGeozone}
      failure={{ refused: 'Save failed', reasons: { EXISTS: 'This name already exists' } }}
    >
      <FormField
        label="Name"
        autoCapitalize="sentences"
        placeholder={t('Geozone name')}
        value={form.name}
        onChange={(name) => set({ name })}
      />
      <ZoneColorField value={form.color} onChange={(color) => set({ color })} />
      <ZoneTypeField value={form.type} onChange={(type) => set({ type })} />
      <LimitField name="max_speed" texts={limits} onChange={setLimits} />
      <LimitField name="speeding_tolerance" texts={limits} onChange={setLimits} />
      <LimitField name="max_tinzone" texts={limits} onChange={setLimits} />
      <LimitField name="idling_inzone" texts={limits} onChange={setLimits} />
      <FormSwitch label="Visible on map" value={form.show === 1} onChange={(is) => set({ show: is ? 1 : 0 })} />
    </RecordEditor>
  );
}
