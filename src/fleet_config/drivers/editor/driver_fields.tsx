/*
 * Lays out the inputs for a driver's record and writes each edit into the form that it is given.
 * Text inputs bind directly through field, while the group and the dates go through set, because
 * they need a second value or a conversion.
 */
import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { formatDate, readDate } from '@/core/time/days';
import { DateField, FormField, SectionTitle, SelectField } from '@/kit';

import { listDriverGroups, listLicenceTypes, type Driver } from '../../api/drivers';
import { driverCount } from '../groups/driver_count';
import { withOwn } from './driver_draft';

const readLicences = async () => (await listLicenceTypes()).map(({ code, name }) => ({ value: code, name }));

export function DriverFields({ form: { values, set, field } }: { form: Form<Driver> }) {
  const t = useT();
  // Both selects call retry when they are opened, so choices that did not load can be asked for
  // again without leaving the form.
  const groups = useChoices(listDriverGroups);
  const licences = useChoices(readLicences);
  const { gid, gname, category, delivery, expiration } = values;
  const listed = groups.options.map(({ id, name, total }) => ({ value: id, name, sub: driverCount(total, t) }));
  // The driver's own group is handed over beside the listed ones, for the time when the list does
  // not contain it. Without a gname the label is made from the id: gid 7 reads "#7".
  const groupOptions = withOwn(listed, { value: gid, name: gname || `#${gid}` });
  // The id and the name have to change together. With only gid set, the old gname would label the
  // new id in groupOptions.
  const chooseGroup = (id: number) => {
    set('gid', id);
    set('gname', groupOptions.find(({ value }) => value === id)?.name ?? '');
  };

  // A date input that reports no day changes nothing, as "day &&" stops before set; the dates can
  // be replaced here but not emptied.
  return (
    <>
      <SectionTitle title={t('General')} />
      <FormField
        label="Driver name"
        required
        {...field('drivername')}
        placeholder={t('Full name')}
        autoCapitalize="words"
      />
      <SelectField
        label="Drivers Groups"
        required
        options={groupOptions}
        value={gid}
        onChange={chooseGroup}
        onOpen={groups.retry}
        placeholder={t('Select a group…')}
      />
      <FormField
        label="Drive Licence ID"
        {...field('licenceid')}
        placeholder={t('Licence number')}
        autoCapitalize="characters"
      />
      <SelectField
        label="Drive licence type"
        options={withOwn(licences.options, { value: category, name: category })}
        {...field('category')}
        onOpen={licences.retry}
        placeholder={t('Select a type…')}
      />
      <DateField
        label="License delivery date"
        value={readDate(delivery)}
        onChange={(day) => day && set('delivery', formatDate(day))}
      />
      <DateField
        label="License expiration date"
        value={readDate(expiration)}
        onChange={(day) => day && set('expiration', formatDate(day))}
      />
      <FormField label="Badge or TAG ID" {...field('badgenum')} placeholder={t('RFID / TAG / badge')} />

      <SectionTitle title={t('Informations')} />
      <FormField
        label="Mobile phone"
        required
        {...field('mobilephone')}
        placeholder={t('Phone number')}
        keyboardType="phone-pad"
      />
      <FormField
        label="Address"
        {...field('address')}
        placeholder={t('Address (optional)')}
        autoCapitalize="sentences"
      />
      <FormField label="Email" {...field('email')} placeholder={t('Email (optional)')} keyboardType="email-address" />
      <FormField
        label="Infos"
        {...field('infos')}
        placeholder={t('Notes (optional)')}
        autoCapitalize="sentences"
        multiline
      />
    </>
  );
}
