import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite, type Agree } from '@/core/state/write';
import { Empty, LoadedView, SaveBar, Screen, SectionTitle, useAskBeforeLeaving } from '@/kit';
import { administered } from '@/kit/pages/administered';

import {
  getAccountSettings,
  saveAccountSettings,
  USUAL_RETENTION,
  type AccountSettings,
} from '../../api/account_settings';
import { accountName } from '../../api/customer_accounts';
import { ModulesField } from './modules_field';
import { PlatformFields, retentionOf } from './platform_fields';
import { SharingField } from './sharing_field';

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
  const { values, field, changed, saved, store } = useDraft(opened.id, opened, () => getAccountSettings(opened.id));
  const { write, busy } = useWrite();
  const name = accountName(opened);
  useAskBeforeLeaving(changed, name, busy);

  /** With fewer months the server deletes the older positions for good. */
  const agreeToPurge = async (agree: Agree, before: Partial<AccountSettings>, after: AccountSettings) => {
    if ((after.purge || USUAL_RETENTION) >= (before.purge || USUAL_RETENTION)) return;
    const months = [before, after].map(({ purge }) => retentionOf({ purge }, t)).join(' → ');
    await agree({
      title: t('Positions retention'),
      text: `${name}\n${months}\n\n${t('Older positions are deleted for good.')}`,
      danger: true,
    });
  };
  const save = () =>
    write(
      (agree) =>
        store(async (settings, now) => {
          await agreeToPurge(agree, now, settings);
          await saveAccountSettings(settings);
        }),
      {
        title: t('Customers'),
        about: name,
        refused: 'Failed',
        done: saved,
        back: true,
      },
    );

  return (
    <Screen title={t('Setup')} subtitle={name} held={busy} footer={<SaveBar saving={busy} onPress={save} />}>
      <SectionTitle title={t('Platform')} />
      <PlatformFields values={values} field={field} />
      <ModulesField {...field('modules')} />
      <SectionTitle title={t('Fleet sharing')} />
      <SharingField {...field('sharing')} />
    </Screen>
  );
}
