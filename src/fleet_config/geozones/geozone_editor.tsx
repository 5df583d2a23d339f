/*
 * Edits one stored zone in a draft and hands the result to RecordEditor, which gets updateGeozone
 * for saving. The draft starts from the whole zone, so fields without an input, such as the group,
 * go back with it. Limits are texts in the draft and become numbers again in the record.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { updateGeozone, type Geozone } from '@/fleet/api/geozones';
import { FormField, FormSwitch, RecordEditor, type Editing } from '@/kit';

import { LimitField, limitFault, limitTexts, readLimits } from './zone_limits';
import { ZoneColorField, ZoneTypeField } from './zone_look';

/** All of a zone but its shape, which goes back as it came. */
export function GeozoneEditor({ zone, editing }: { zone: Geozone; editing: Editing<Geozone> }) {
  const t = useT();
  // The order of the spreads matters: the limit texts must replace the numbers of the same name. A
  // zone with idling_inzone 2.5 is thus edited as text, and readLimits turns it back into 2.5 for
  // the record.
  const form = useDraft(zone.id, { ...zone, ...limitTexts(zone) });
  const { values, set, field, changed } = form;

  return (
    <RecordEditor
      title={t('Edit zone')}
      editing={editing}
      changed={changed}
      lacking={values.name.trim() ? limitFault(values, t) : 'Name is required.'}
      record={{ ...values, ...readLimits(values) }}
      create={updateGeozone}
      update={updateGeozone}
      failure={{ refused: 'Save failed', reasons: { EXISTS: 'This name already exists' } }}
    >
      <FormField label="Name" autoCapitalize="sentences" placeholder={t('Geozone name')} {...field('name')} />
      <ZoneColorField {...field('color')} />
      <ZoneTypeField {...field('type')} />
      <LimitField name="max_speed" form={form} />
      <LimitField name="speeding_tolerance" form={form} />
      <LimitField name="max_tinzone" form={form} />
      <LimitField name="idling_inzone" form={form} />
      <FormSwitch label="Visible on map" value={values.show === 1} onChange={(is) => set('show', is ? 1 : 0)} />
    </RecordEditor>
  );
}
