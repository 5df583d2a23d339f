import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { createWaypoint, getWaypointAddress, updateWaypoint, type Waypoint } from '@/fleet/api/waypoints';
import { parseLoc } from '@/fleet/shared/formatted_loc';
import { FormField, FormSwitch, InfoRow, NumberField, numberText, readNumber, RecordEditor, type Editing } from '@/kit';

const LATITUDE = { min: -90, max: 90, required: true };
const LONGITUDE = { min: -180, max: 180, required: true };

/** What the server gives a new point by itself. */
const UNSEEN = { icon: '', ix: 0, iy: 0, custom: 0, country: '' };
const PLACE = [{ kinds: ['latitude', 'longitude'] }] as const;

export function WaypointEditor({ editing }: { editing: Editing<Waypoint> }) {
  const t = useT();
  const { row } = editing;
  const opened = {
    name: row?.name ?? '',
    priv: row?.priv ?? 0,
    showmap: row?.showmap ?? 1,
    latitude: numberText(row?.latitude),
    longitude: numberText(row?.longitude),
  };
  const { values, set, field, changed } = useDraft(row?.id, opened);

  const latitude = readNumber(values.latitude, LATITUDE).value;
  const longitude = readNumber(values.longitude, LONGITUDE).value;
  // A new point at 0 is one whose coordinates were forgotten.
  const hasPlace = latitude !== undefined && longitude !== undefined && Boolean(row ?? (latitude && longitude));
  const record = { ...row, ...values, latitude: latitude ?? 0, longitude: longitude ?? 0 };
  const isMoved = values.latitude !== opened.latitude || values.longitude !== opened.longitude;

  return (
    <RecordEditor
      title={t(row ? 'Edit' : 'New WayPoint')}
      editing={editing}
      changed={changed}
      lacking={!values.name.trim() ? 'The name is required' : hasPlace ? undefined : 'Coordinates are required'}
      record={record}
      create={({ name, latitude: lat, longitude: lng, ...flags }) =>
        createWaypoint({ name: name.trim(), lat, lng, ...flags })
      }
      update={(point) => updateWaypoint({ ...UNSEEN, ...point })}
      together={PLACE}
      failure={{ reasons: { EXISTS: 'This name already exists' } }}
    >
      <FormField label="Name" autoCapitalize="sentences" placeholder={t('Waypoint name')} {...field('name')} />
      <NumberField label="Latitude" {...LATITUDE} {...field('latitude')} />
      <NumberField label="Longitude" {...LONGITUDE} {...field('longitude')} />
      <FormSwitch label="Private" value={values.priv === 1} onChange={(is) => set('priv', is ? 1 : 0)} />
      <FormSwitch label="Visible on map" value={values.showmap === 1} onChange={(is) => set('showmap', is ? 1 : 0)} />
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
