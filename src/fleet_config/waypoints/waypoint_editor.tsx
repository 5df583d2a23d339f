import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { createWaypoint, getWaypointAddress, updateWaypoint, type Waypoint } from '@/fleet/api/waypoints';
import { parseLoc } from '@/fleet/shared/formatted_loc';
import { FormField, FormSwitch, InfoRow, NumberField, numberText, readNumber } from '@/kit';
import { RecordEditor, type Editing } from '@/kit/records/records';

const LATITUDE = { min: -90, max: 90, required: true };
const LONGITUDE = { min: -180, max: 180, required: true };

export function WaypointEditor({ editing }: { editing: Editing<Waypoint> }) {
  const t = useT();
  const { row } = editing;
  const [form, setForm] = useState({
    name: row?.name ?? '',
    priv: row?.priv ?? 0,
    showmap: row?.showmap ?? 1,
    latitude: numberText(row?.latitude),
    longitude: numberText(row?.longitude),
  });
  const [first] = useState(form);
  const set = (change: Partial<typeof form>) => setForm((last) => ({ ...last, ...change }));

  const latitude = readNumber(form.latitude, LATITUDE).value;
  const longitude = readNumber(form.longitude, LONGITUDE).value;
  // A new point at 0 is one whose coordinates were forgotten.
  const hasPlace = latitude !== undefined && longitude !== undefined && Boolean(row ?? (latitude && longitude));
  const record = { ...form, latitude: latitude ?? 0, longitude: longitude ?? 0 };
  const isMoved = form.latitude !== first.latitude || form.longitude !== first.longitude;

  return (
    <RecordEditor
      title={t(row ? 'Edit' : 'New WayPoint')}
      editing={editing}
      changed={(Object.keys(form) as (keyof typeof form)[]).some((name) => form[name] !== first[name])}
      lacking={!form.name.trim() ? 'The name is required' : hasPlace ? undefined : 'Coordinates are required'}
      record={record}
      create={({ name, latitude: lat, longitude: lng, ...flags }) =>
        createWaypoint({ name: name.trim(), lat, lng, ...flags })
      }
      update={(changes) => updateWaypoint({ ...row!, ...changes })}
      failure={{ reasons: { EXISTS: 'This name already exists' } }}
    >
      <FormField
        label="Name"
        autoCapitalize="sentences"
        placeholder={t('Waypoint name')}
        value={form.name}
        onChange={(name) => set({ name })}
      />
      <NumberField label="Latitude" {...LATITUDE} value={form.latitude} onChange={(text) => set({ latitude: text })} />
      <NumberField
        label="Longitude"
        {...LONGITUDE}
        value={form.longitude}
        onChange={(text) => set({ longitude: text })}
      />
      <FormSwitch label="Private" value={form.priv === 1} onChange={(is) => set({ priv: is ? 1 : 0 })} />
      <FormSwitch label="Visible on map" value={form.showmap === 1} onChange={(is) => set({ showmap: is ? 1 : 0 })} />
      {/* Last, as it comes late and goes with the first key in a coordinate. */}
      {row && !isMoved && <Address of={row} />}
    </RecordEditor>
  );
}

/** Of the place that is stored; nothing while it is not known. */
function Address({ of: { id, latitude, longitude } }: { of: Waypoint }) {
  const { data } = useLoad(latitude && longitude ? ['address', id] : null, () =>
    getWaypointAddress(latitude, longitude),
  );
  const { location } = parseLoc(data);
  return location === '---' ? null : <InfoRow label="Address" value={location} />;
}
