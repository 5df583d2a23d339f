import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { formatDate, readDate } from '@/core/time/days';
import {
  ChipRow,
  DateField,
  FormField,
  FormSwitch,
  InfoRow,
  RecordEditor,
  type Editing,
  type PickerOption,
} from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { createSubUser, updateSubUser, type SubUser } from '../api/sub_users';

export const LEVELS = [
  { value: 0, label: 'Read-only' },
  { value: 1, label: 'Standard' },
  { value: 2, label: 'Advanced' },
  { value: 3, label: 'Admin' },
] satisfies readonly PickerOption<number>[];

const SHORTEST_PASSWORD = 4;

const NEW: SubUser = {
  id: 0,
  user: '',
  fullname: '',
  level: 1,
  email: '',
  phoneno: '',
  active: true,
  is_expire: false,
  expire: '',
  kept: {},
};

interface SubUserEditorProps {
  editing: Editing<SubUser>;
  /** The vehicle groups that he sees, in words. */
  sees: string;
}

export function SubUserEditor({ editing, sees }: SubUserEditorProps) {
  const t = useT();
  const listed = editing.row;
  const opened = { ...(listed ?? NEW), password: '' };
  const { values, set, field, changed } = useDraft(opened.id, opened);
  const { is_expire, expire } = values;
  /** The password goes to the server alone: the list must not keep it. */
  const onStored = ({ password: _, ...stored }: Partial<Stored>) => editing.onStored(stored);

  return (
    <RecordEditor
      title={t(listed ? 'Edit sub-user' : 'New sub-user')}
      editing={{ ...editing, onStored }}
      changed={changed}
      lacking={lackOf(values)}
      record={recordOf(values)}
      together={UNTIL}
      create={({ password = '', ...form }) => createSubUser(form, password)}
      update={({ password, ...form }) => updateSubUser(form, form, password)}
      failure={{ refused: 'Server refused the request.' }}
    >
      <FormField label="Full name" {...field('fullname')} autoCapitalize="sentences" />
      {/* The browser and the phone would fill in the login of whoever is signed in. */}
      <FormField label="Username" {...field('user')} autoComplete="off" importantForAutofill="no" />
      <FormField
        label={listed ? 'New password (optional)' : 'Password'}
        {...field('password')}
        secure
        autoComplete="new-password"
        importantForAutofill="no"
      />
      <FieldFrame label="Level">
        <ChipRow scroll={false} options={LEVELS} {...field('level')} />
      </FieldFrame>
      <InfoRow label="Vehicle groups" value={sees} whole />
      <FormField label="Email" {...field('email')} keyboardType="email-address" />
      <FormField label="Phone" {...field('phoneno')} keyboardType="phone-pad" />
      <FormSwitch label="Active" {...field('active')} />
      <FormSwitch label="Limited expiration" {...field('is_expire')} />
      {is_expire && (
        <DateField
          label="Expiration date"
          value={readDate(expire)}
          onChange={(day) => set('expire', day ? formatDate(day) : '')}
        />
      )}
    </RecordEditor>
  );
}

type Draft = SubUser & { password: string };
/** Without a password where none was typed. */
type Stored = SubUser & { password?: string };

const UNTIL = [{ kinds: ['is_expire'], fields: ['expire'] }] as const;

const recordOf = ({ password, ...subUser }: Draft): Stored => ({
  ...subUser,
  ...(password && { password }),
  user: subUser.user.trim(),
  fullname: subUser.fullname.trim(),
  email: subUser.email.trim(),
  phoneno: subUser.phoneno.trim(),
});

function lackOf({ id, fullname, user, password, is_expire, expire }: Draft) {
  if (!fullname.trim()) return 'Full name is required.';
  if (!user.trim()) return 'Username is required.';
  if (!id && password.length < SHORTEST_PASSWORD) return 'Password must be at least 4 characters.';
  return is_expire && !readDate(expire) ? 'Expiration date is required.' : undefined;
}
