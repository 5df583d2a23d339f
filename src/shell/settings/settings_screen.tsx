import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { useForm } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Loading, SaveBar, Screen, TabBar } from '@/kit';

import { getDisplaySettings, getLanguages, saveDisplaySettings, type DisplaySettingsRow } from './display_settings';
import { DisplayTab } from './display_tab';
import { ProfileTab } from './profile_tab';
import { SecurityTab } from './security_tab';

const TABS = [
  { value: 'profile', label: 'Profile', icon: 'user' },
  { value: 'display', label: 'Display', icon: 'cog' },
  { value: 'security', label: 'Security', icon: 'lock' },
] as const;

/** What an account begins with on the server; shown until its own settings are known, and never sent. */
const DEFAULTS: DisplaySettingsRow = { lang: 'fr', tzone: '1', precision: '5', stperiod: '5' };

/** Who is signed in, how the application looks and speaks, the account's settings on the server, and its password. */
export function SettingsScreen({ route }: ScreenProps<'SettingsDisplay'>) {
  const t = useT();
  const { user } = useAuth();
  const asked = TABS.find(({ value }) => value === route.params?.tab);
  const [tab, setTab] = useState((asked ?? TABS[0]).value);
  const form = useForm<DisplaySettingsRow>('display settings', getDisplaySettings, DEFAULTS);
  const languages = useLoad('server languages', getLanguages, { once: true });
  const { write, busy } = useWrite();

  const [hasOpened, setHasOpened] = useState(false);
  const isReading = (form.loading || languages.loading) && !form.failed && !languages.failed;
  if (!hasOpened && !isReading) setHasOpened(true);
  if (!hasOpened || !user) {
    return (
      <Screen title={t('Settings')}>
        <Loading />
      </Screen>
    );
  }

  const isDisplay = tab === 'display';
  const hasNothing = Object.keys(form.toSave).length === 0;
  const handleSaveDisplay = () =>
    write(() => form.store(saveDisplaySettings), {
      refused: 'Failed',
      ended: form.reload,
      done: form.saved,
      tell: { title: t('Success'), text: t('Preferences saved') },
    });
  return (
    <Screen
      title={t('Settings')}
      bar={<TabBar tabs={TABS} value={tab} onChange={setTab} />}
      page={tab}
      style={styles.page}
      footer={isDisplay && <SaveBar saving={busy} disabled={hasNothing} onPress={handleSaveDisplay} />}
    >
      {tab === 'profile' && <ProfileTab user={user} />}
      {isDisplay && <DisplayTab form={form} languages={languages} />}
      {tab === 'security' && <SecurityTab key={user.accid} />}
    </Screen>
  );
}

const styles = StyleSheet.create({ page: { gap: 8 } });
