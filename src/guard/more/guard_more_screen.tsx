/*
 * Shows who is on duty, menus that lead to other screens, the light or dark mode, a switch for
 * demo data and the logout button. The name comes from the guard's profile or else from the
 * session, and the demo switch from the guard's state. What is changed here goes out through
 * setMode and setDemoMode; the screen itself keeps only whether a change of demo mode is under
 * way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useAuth, type SessionUser } from '@/core/session/session';
import { useTheme } from '@/core/theme/theme';
import { FormSwitch, Panel, Pill, Screen, SectionTitle, Text } from '@/kit';
import { LogoutButton } from '@/kit/menu/logout_button';
import { MenuCard } from '@/kit/menu/menu_card';

import { setDemoMode } from '../engine/engine';
import { useGuard } from '../engine/state';
import { PV_ACCENT, PV_GLYPHS, PV_NEUTRAL, PV_WARN } from '../kit';
import { Card } from '../shared/card';
import { guardKeyOf } from '../shared/guard_key';
import { useLeftBehind } from '../shared/left_behind';

/** Who is on duty, what else there is, the phone's settings, and the way out. */
export function GuardMoreScreen() {
  const t = useT();
  const { user } = useAuth();
  const { isDark, setMode } = useTheme();
  const { profile } = useGuard();
  // Spread first into each menu row, which then adds its own glyph, title and action.
  const row = { color: PV_ACCENT };
  // Takes the place of an action: the row of the response missions has this control and no
  // `onPress`.
  const soon = (
    <View style={styles.soon}>
      <Pill title={t('Coming soon')} color={PV_NEUTRAL} />
    </View>
  );

  // An empty name falls through to the username and then to the dash, because `||` is used.
  // `useLeftBehind` is a hook called within this JSX, so it must not be moved under a condition.
  return (
    <Screen title={t('More')} onBack={null}>
      <Card>
        <Text variant="lead" weight="heavy">
          {profile?.person.name || user?.username || '—'}
        </Text>
        {profile && <Text tone="quiet">{[profile.person.badge, profile.tenant.name].filter(Boolean).join(' · ')}</Text>}
      </Card>
      <MenuCard
        title={t('Duty')}
        rows={[
          { ...row, glyph: PV_GLYPHS.bell, title: t('Post orders'), onPress: () => navigate('GuardInstructions') },
          { ...row, glyph: PV_GLYPHS.sync, title: t('Synchronisation'), onPress: () => navigate('GuardSync') },
          { ...row, glyph: PV_GLYPHS.patrol, title: t('Response missions'), control: soon },
        ]}
      />
      <MenuCard
        title={t('Phone')}
        rows={[
          isDark
            ? { ...row, glyph: 'weather', title: t('Light mode'), onPress: () => setMode('light') }
            : { ...row, glyph: 'bell2', title: t('Night mode'), onPress: () => setMode('dark') },
          { ...row, glyph: PV_GLYPHS.user, title: t('Settings'), onPress: () => navigate('SettingsDisplay') },
        ]}
      />
      {user && <Demonstration user={user} />}
      <View style={styles.leave}>
        <LogoutButton variant="danger" left={useLeftBehind()} />
      </View>
    </Screen>
  );
}

/**
 * A component of its own, rendered only when there is a user, because `guardKeyOf` needs one and
 * hooks cannot stand under a condition.
 */
function Demonstration({ user }: { user: SessionUser }) {
  const t = useT();
  const { demo } = useGuard();
  // Disables the switch until the change has settled, so that a second one cannot start in
  // between.
  const [turning, setTurning] = useState(false);
  // The switch is not moved here: it shows `demo` from the guard's state. After a failure the
  // alert is shown and the switch is freed all the same.
  const turn = (isOn: boolean) => {
    setTurning(true);
    setDemoMode(isOn, guardKeyOf(user))
      .catch(() => Alert.alert(t('Operation failed')))
      .finally(() => setTurning(false));
  };
  return (
    <View>
      <SectionTitle title={t('Developer')} />
      <Panel style={[styles.panel, demo && { borderColor: PV_WARN }]}>
        <FormSwitch
          label="Patrova demo data"
          hint="Made-up patrols, to try everything. While it is on, nothing reaches your company."
          value={demo}
          disabled={turning}
          accent={PV_WARN}
          onChange={turn}
        />
      </Panel>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { paddingHorizontal: 14 },
  soon: { paddingRight: 14 },
  leave: { marginTop: 16 },
});
