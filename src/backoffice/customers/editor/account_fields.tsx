/*
 * Lays out the form of a customer account in titled sections, all bound to one draft that the
 * caller owns. What is typed goes into that draft, and the draft in turn decides which fields
 * appear: a company has billing fields, a person has the weekly SMS. Countries, packages and
 * managers are loaded by the sections that offer them, and a stored value that is not among the
 * choices still has to be shown. Checking and converting for the save happen in `accountOf`.
 */
import type { ReactNode } from 'react';

import { fill, useT, type TextKey } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { formatDate } from '@/core/time/days';
import { getCountries } from '@/fleet/api/vehicles';
import { listSubUsers } from '@/fleet_config/api/sub_users';
import {
  ChipRow,
  DateField,
  FormField,
  FormSwitch,
  NumberField,
  optionOf,
  PeopleField,
  SectionTitle,
  SelectField,
  type PickerOption,
} from '@/kit';
import { Notice } from '@/kit/states/notice';

import { listPackages } from '../../api/articles';
import { dayOf } from '../deadline';
import { isCompany, LIMITS, type AccountDraft } from './account_draft';

/**
 * {0} is filled with the translated "Deadline", so that the notice names the menu entry as the
 * user sees it.
 */
const LOCKED =
  'This account is locked, and the customer cannot sign in. Only “{0}” in its menu in the customer list unlocks it.';

interface AccountFieldsProps {
  form: Form<AccountDraft>;
  isNew: boolean;
}

/**
 * The values must agree with `isCompany`, which takes 1 for a company.
 */
const TYPES = [
  { value: 1, label: 'Corporate' },
  { value: 0, label: 'Personal' },
] satisfies readonly PickerOption<number>[];

/**
 * The type and the password are offered for a new account alone, which is also when `accountOf`
 * insists on a password. Switching the type hides fields without clearing them: a company name
 * that was typed is still in the draft when the user switches back.
 */
export function AccountFields({ form, isNew }: AccountFieldsProps) {
  const { field, values } = form;
  const company = isCompany(values);
  return (
    <>
      {isNew && (
        <Section title="Account type">
          <ChipRow<number> scroll={false} options={TYPES} {...field('acctype')} />
        </Section>
      )}
      <Section title="Identity">
        {company && <FormField label="Company name" required {...field('cmpname')} autoCapitalize="words" />}
        <FormField label="Contact name" required {...field('name')} autoCapitalize="words" />
        <FormField
          label="Login¦user name"
          required
          {...field('identifier')}
          autoComplete="off"
          importantForAutofill="no"
        />
        {isNew && <FormField label="Password" required {...field('password')} secure autoComplete="new-password" />}
        <FormField label="Email" {...field('email')} keyboardType="email-address" />
        <FormField label="Mobile" {...field('mobiletel')} keyboardType="phone-pad" />
        <FormField label="Office phone" {...field('proftel')} keyboardType="phone-pad" />
      </Section>
      <Address form={form} />
      {company && <Billing form={form} />}
      <Subscription form={form} />
      <AutomaticBilling form={form} />
      <Managers form={form} />
    </>
  );
}

type Part = Pick<AccountFieldsProps, 'form'>;

/**
 * The stored code serves as the placeholder, so a country such as "ZZ" that the list lacks, or a
 * list that has not arrived, does not look like an empty field. Opening the field calls `retry`,
 * which gives a failed load another chance.
 */
function Address({ form: { field, values } }: Part) {
  const t = useT();
  const countries = useChoices(getCountries);
  return (
    <Section title="Address">
      <FormField label="Address" {...field('cmpadress1')} autoCapitalize="sentences" />
      <FormField label="Town" {...field('cmptown')} autoCapitalize="words" />
      <FormField label="Zip code" {...field('cmpzip')} />
      <SelectField
        label="Country"
        glyph="zoomin"
        {...field('country')}
        onOpen={countries.retry}
        options={countries.options.map(({ code, country }) => ({ value: code, name: country || code }))}
        placeholder={values.country || t('Select...')}
        searchable
      />
      <FormField label="Currency" {...field('currency')} autoCapitalize="words" />
    </Section>
  );
}

/**
 * Shown for companies alone. The VAT is typed in percent, and `accountOf` turns 19.25 into the
 * ratio 0.1925. The limits are the ones it checks against, so field and save agree on what is
 * allowed.
 */
function Billing({ form: { field } }: Part) {
  return (
    <Section title="Billing">
      <FormField label="VAT number" {...field('vat_reg')} />
      <NumberField label="VAT rate" unit="%" placeholder="0" {...field('vat')} {...LIMITS.vat} />
      <FormField label="Billing contact" {...field('billing_contact')} autoCapitalize="words" />
      <FormField label="Billing email" {...field('billing_email')} keyboardType="email-address" />
      <FormField label="Billing phone" {...field('billing_phone')} keyboardType="phone-pad" />
      <FormField label="Company email" {...field('cmpemail')} keyboardType="email-address" />
      <FormField label="Company phone" {...field('cmptel1')} keyboardType="phone-pad" />
    </Section>
  );
}

/**
 * Package 0 stands for none and is put before the loaded ones; an id that the list lacks shows as
 * "#77". The date field gets just the day of the stored text, and writes to the draft when a day
 * is chosen, so an untouched "2031-01-05 00:00:00" keeps its time. Switching the deadline off
 * hides the date but leaves it in the draft.
 */
function Subscription({ form: { field, set, values } }: Part) {
  const t = useT();
  const packages = useChoices(listPackages);
  return (
    <Section title="Subscription">
      <SelectField
        label="Package"
        glyph="tags"
        {...field('packageid')}
        onOpen={packages.retry}
        options={[{ value: 0, label: 'No package' }, ...packages.options.map(optionOf)]}
        placeholder={`#${values.packageid}`}
        searchable
      />
      <NumberField label="Discount (%)" {...field('discount')} {...LIMITS.discount} />
      <NumberField
        label="Auto-lock delay (days)"
        hint="Days after the deadline before the account locks itself."
        {...field('auto_lock')}
        {...LIMITS.auto_lock}
      />
      {values.locked && <Notice>{fill(t(LOCKED), t('Deadline'))}</Notice>}
      <FormSwitch label="Deadline enabled" {...field('is_expire')} />
      {values.is_expire && (
        <DateField
          label="Deadline"
          value={dayOf(values.expire)}
          onChange={(day) => day && set('expire', formatDate(day))}
          empty={t('Not set')}
        />
      )}
      <FormSwitch label="Active" {...field('active')} />
      <FormSwitch label="Overseas account" {...field('oversea')} />
    </Section>
  );
}

/**
 * The last switch depends on the type in the draft, so it comes and goes while a new account's
 * type is being chosen.
 */
function AutomaticBilling({ form: { field, values } }: Part) {
  return (
    <Section title="Automatic billing">
      <FormSwitch label="Auto billing" {...field('auto_billing')} />
      <FormSwitch label="Auto validation" {...field('auto_billing_validation')} />
      <FormSwitch label="Sign invoices automatically" {...field('bill_autosign')} />
      <FormSwitch label="Invoice by SMS" {...field('sms_bill')} />
      <FormSwitch label="Invoice by email" {...field('email_bill')} />
      <FormSwitch label="Invoice by WhatsApp" {...field('whatsapp_bill')} />
      {!isCompany(values) && (
        <FormSwitch
          label="Weekly location SMS"
          hint="Sends the vehicle position to this customer every Monday."
          {...field('sms_location')}
        />
      )}
    </Section>
  );
}

/**
 * The draft holds ids as texts and the picker wants numbers: ['31', '?', '99'] is shown as 31 and
 * 99. Choosing replaces the whole list, and the "?" goes with it. `accountOf` compares with !==,
 * so a list made here counts as changed even if it has the same ids.
 */
function Managers({ form: { field } }: Part) {
  const people = useLoad('people', () => listSubUsers());
  const { value, onChange } = field('acc_managers');
  return (
    <Section title="Account managers">
      <PeopleField
        label="Account managers"
        // What is no number is not shown, and stays until others are chosen.
        value={value.map(Number).filter(Boolean)}
        onChange={(ids) => onChange(ids.map(String))}
        people={people}
      />
    </Section>
  );
}

/**
 * Translates the title itself, so callers pass the plain key. The fragment adds no view of its
 * own, which leaves the spacing of the fields to whatever surrounds the form.
 */
function Section({ title, children }: { title: TextKey; children: ReactNode }) {
  const t = useT();
  return (
    <>
      <SectionTitle title={t(title)} />
      {children}
    </>
  );
}
