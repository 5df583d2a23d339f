/*
 * Draws the fields of the activity form, for a new activity as well as an opened one. Values live
 * in the form that the parent passes in. The customer decides which vehicles can be chosen, the
 * reason decides the pill and its sign, and the report is asked for only when the activity is new.
 */
import { titleOf, useT } from '@/core/i18n';
import type { Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { FormField, LoadedView, Pill, SelectField } from '@/kit';

import { listClientVehicles, type OrganizerClient } from '../api/activities';
import type { OrganizerActivityType } from '../api/activity_types';
import { classOf, typeOptions } from '../shared/classifications';
import { namedOptions } from '../shared/named_options';
import type { ActivityDraft } from './activity_draft';

interface ActivityFieldsProps {
  form: Form<ActivityDraft>;
  isNew: boolean;
  /** It names one of the customer's vehicles. */
  technical: boolean;
  clients: readonly OrganizerClient[];
  types: readonly OrganizerActivityType[];
}

export function ActivityFields({ form, isNew, technical, clients, types }: ActivityFieldsProps) {
  const t = useT();
  const { values, field, set } = form;
  // Undefined while the type is 0 or no longer listed; the field then shows the ticket sign and no
  // pill follows.
  const type = types.find(({ id }) => id === values.type);
  // Not what decides on the vehicle field: `technical` comes from the parent, so that field can
  // show even when the type is not listed.
  const kind = type && classOf(type.category);

  const chooseClient = (clientid: number) => {
    // A vehicle belongs to one customer, so another customer resets it to -1, which means none.
    // Choosing the same customer again keeps it.
    if (clientid !== values.clientid) set('vindex', -1);
    set('clientid', clientid);
  };
  return (
    <>
      <SelectField
        label="Customer"
        required
        glyph="user"
        placeholder={t('Select a customer…')}
        options={namedOptions(
          clients.filter(({ name }) => name),
          { id: values.clientid },
        )}
        value={values.clientid}
        onChange={chooseClient}
        searchable
      />
      <SelectField
        label="Reason"
        required
        glyph={kind?.glyph ?? 'ticket'}
        placeholder={t('Select a reason…')}
        options={typeOptions(types, t)}
        {...field('type')}
      />
      {kind && <Pill title={titleOf(t, kind)} color={kind.color} glyph={kind.glyph} />}
      {technical && <VehicleField client={values.clientid} {...field('vindex')} />}
      <FormField
        label="Action"
        required
        {...field('action')}
        placeholder={t('Short summary of the activity…')}
        hint={isNew ? undefined : 'To add details, post an observation in the activity thread.'}
        autoCapitalize="sentences"
        multiline
        lines={4}
      />
      {isNew && (
        <FormField
          label="Report"
          required
          {...field('report')}
          placeholder={t('Initial observation / details…')}
          autoCapitalize="sentences"
          multiline
          lines={6}
        />
      )}
    </>
  );
}

interface VehicleFieldProps {
  client: number;
  value: number;
  onChange: (vehicle: number) => void;
}

/**
 * Value and change handler come from the form through `field`, and the vehicles are loaded here
 * for the given customer.
 */
function VehicleField({ client, ...field }: VehicleFieldProps) {
  const t = useT();
  const hasClient = client > 0;
  // The customer's id is the key: changing from 3 to 7 asks for the vehicles of 7, and without a
  // customer the key is null and the field is disabled.
  const vehicles = useLoad(hasClient ? client : null, () => listClientVehicles(client));
  return (
    <SelectField
      label="Vehicle"
      required
      glyph="road-truck"
      placeholder={t(hasClient ? 'Select a vehicle…' : 'Pick a customer first')}
      options={(vehicles.data ?? []).map(({ id, tag }) => ({ value: id, name: tag }))}
      empty={<LoadedView of={vehicles} />}
      disabled={!hasClient}
      {...field}
    />
  );
}
