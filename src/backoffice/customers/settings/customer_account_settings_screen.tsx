import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Empty, FormField, LoadedView, SaveBar, Screen, SectionTitle, useAskBeforeLeaving } from '@/kit';
import { administered } from '@/kit/pages/administered';

import { getAccountSettings, saveAccountSettings, type AccountSettings } from '../../api/account_settings';
import { accountName } from '../../api/customer_accounts';
import { ModulesField } from './modules_field';
import { PlatformFields } from './platform_fields';

export const CustomerAccountSettingsScreen = administered('Setup', CustomerAccountSettings);

/** What the platform does for one customer. */
function CustomerAccountSettings({ route }: ScreenProps<'CustomerAccountSettings'>) {
  const t = useT();
  const { id, name } = route.params;
  const loaded = useLoad(id, () => getAccountSettings(id));
  if (loaded.data) return <SettingsForm opened={loaded.data} />;
  return (
    <Screen title={name || t('Setup')}>
      <LoadedView
        of={loaded}
        failure={t('Settings unavailable for this account.')}
        withReason
        empty={<Empty title={t('Settings unavailable for this account.')} />}
      />
    </Screen>
  );
}

function SettingsForm({ opened }: { opened: AccountSettings }) {
  const t = useT();
  const { values, field, changed, saved } = useDraft(opened.id, opened);
  const { write, busy } = useWrite();
  const name = accountName(opened);
  useAskBeforeLeaving(changed, name, busy);

  const save = () =>
    write(() => saveAccountSettings(values), {
      title: t('Customers'),
      about: name,
      refused: 'Failed',
      done: saved,
      back: true,
    });

  return (
    <Screen title={t('Setup')} subtitle={name} footer={<SaveBar saving={busy} onPress={save} />}>
      <SectionTitle title={t('Platform')} />
      <PlatformFields values={values} field={field} />
      <ModulesField {...field('modules')} />
      <SectionTitle title={t('Fleet sharing')} />
      <FormField
        label="Shared with (account ids)"
        hint="Comma separated list of accounts allowed to see this fleet."
        value={values.sharing ?? ''}
        onChange={(typed) => field('sharing').onChange(typed.replace(/[^\d,]/g, ''))}
        keyboardType="numeric"
      />
    </Screen>
  );
}
