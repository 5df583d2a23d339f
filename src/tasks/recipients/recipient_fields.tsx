import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { FormField, FormSwitch, OldNotice } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { MultiPicker } from '@/reports/shared/multi_picker';

import type { TaskContact } from '../api/tasks';
import { ChosenField } from '../shared/chosen_field';
import { addressesIn, isEmail } from './recipients';
import type { Recipients } from './use_recipients';

const NUMBER_FIELDS = [
  { name: 'sms1', label: 'SMS 1' },
  { name: 'sms2', label: 'SMS 2' },
] as const;

/** Who is told about a task: sub-users of the account, further addresses and, by SMS, further numbers. */
export function RecipientFields({ of }: { of: Recipients }) {
  const t = useT();
  const { entries, change } = of;
  const [hasLeft, setLeft] = useState(false);
  const isWrong = hasLeft && !addressesIn(entries.emails).every(isEmail);
  return (
    <>
      <People of={of} />
      <FormField
        label="Other email addresses"
        value={entries.emails}
        onChange={(emails) => change({ emails })}
        onBlur={() => setLeft(true)}
        error={isWrong ? t('Check the email address') : undefined}
        placeholder="ana@example.com; garage@example.com"
        keyboardType="email-address"
      />
      <FormSwitch
        label="Notify by SMS / WhatsApp"
        hint="Sent to recipients with a phone and to the numbers below."
        value={entries.bySms}
        onChange={(bySms) => change({ bySms })}
      />
      {entries.bySms ? (
        <View style={styles.numbers}>
          {NUMBER_FIELDS.map(({ name, label }) => (
            <View key={name} style={styles.number}>
              <FormField
                label={label}
                value={entries[name]}
                onChange={(numbers) => change({ [name]: numbers })}
                placeholder="237…"
                keyboardType="phone-pad"
              />
            </View>
          ))}
        </View>
      ) : null}
    </>
  );
}

const nameOf = ({ fullname, user }: TaskContact) => fullname || user;

function People({ of: { contacts, entries, change } }: { of: Recipients }) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const { data, loading, failed, reload } = contacts;
  if (!data && failed && !loading) {
    return (
      <FieldFrame label="Recipients">
        <OldNotice failed={failed} onRetry={reload} />
      </FieldFrame>
    );
  }
  if (data && !data.length) return <FieldFrame label="Recipients" hint="No sub-user" children={null} />;
  const chosen = data?.filter(({ id }) => entries.people.includes(id)) ?? [];
  const options = data?.map((contact) => ({
    value: contact.id,
    name: nameOf(contact),
    sub: [contact.email, contact.phoneno].filter(Boolean).join('  ·  ') || t('No contact info'),
  }));
  return (
    <>
      <ChosenField
        label="Recipients"
        glyph="users1"
        text={loading ? t('Loading') : chosen.length ? `${chosen.length} ${t('selected')}` : t('Select...')}
        names={chosen.map(nameOf)}
        disabled={!data}
        onPress={() => setOpen(true)}
      />
      <MultiPicker
        visible={isOpen}
        title={t('Recipients')}
        options={options ?? []}
        value={entries.people}
        onConfirm={(people) => {
          change({ people });
          setOpen(false);
        }}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  numbers: { flexDirection: 'row', gap: 12 },
  number: { flex: 1, minWidth: 0 },
});
