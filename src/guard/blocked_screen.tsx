import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useAuth } from '@/core/session/session';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Screen, Text, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';
import { LogoutButton } from '@/kit/menu/logout_button';

import { BACKEND_ABSENT_CODES } from './api/transport';
import { setDemoMode } from './engine/engine';
import { refreshProfile } from './engine/profile';
import { useGuard } from './engine/state';
import { PV_ACCENT, PV_DANGER, PV_GLYPHS, PV_WARN } from './kit';
import { BigButton } from './shared/big_button';
import { Card } from './shared/card';
import { guardKeyOf } from './shared/guard_key';
import { useLeftBehind } from './shared/left_behind';

interface Reason {
  color: string;
  glyph: GlyphName;
  title: TextKey;
  text: TextKey;
  /** Asking again can change it. */
  mayPass?: boolean;
  /** There is nothing to work with, so made-up patrols are offered. */
  offersDemo?: boolean;
}

const NO_GUARD: Reason = {
  color: PV_WARN,
  glyph: PV_GLYPHS.user,
  title: 'This account is not a guard account',
  text: 'Log in with the guard account given by your company. Your operations manager creates it in the Patrova console.',
};
const NOT_ACTIVATED: Reason = {
  color: PV_ACCENT,
  glyph: PV_GLYPHS.shield,
  title: 'Patrova is not activated on this account yet',
  text: 'Your company must activate Patrova on its Torvane account. Contact your operations manager.',
  mayPass: true,
  offersDemo: true,
};
const SERVER_ERROR: Reason = {
  color: PV_DANGER,
  glyph: PV_GLYPHS.warning,
  title: 'The Patrova server returned an error',
  text: 'The server answered but could not handle the request. Try again; if it persists, report this code to support.',
  mayPass: true,
  offersDemo: true,
};
const NO_CONNECTION: Reason = {
  color: PV_DANGER,
  glyph: PV_GLYPHS.warning,
  title: 'No connection to the server',
  text: 'Your patrols and reports are kept on the phone. Connect to a network, then try again.',
  mayPass: true,
};

function reasonOf(code: string | null): Reason {
  if (code === 'NOT_A_GUARD') return NO_GUARD;
  if (code && BACKEND_ABSENT_CODES.includes(code)) return NOT_ACTIVATED;
  return code === 'SERVER_ERROR' ? SERVER_ERROR : NO_CONNECTION;
}

/** What the guard build shows to an account that is no guard's, or isn't known to be one. */
export function BlockedScreen() {
  const t = useT();
  const { user } = useAuth();
  const { top } = useInsets();
  const { detectCode, detectCid } = useGuard();
  const [busy, setBusy] = useState(false);
  const reason = reasonOf(detectCode);

  const run = (work: Promise<void>) => {
    setBusy(true);
    void work.catch(() => {}).finally(() => setBusy(false));
  };

  return (
    <Screen style={[styles.page, { paddingTop: 16 + top }]}>
      <Badge {...reason} />
      <Text accessibilityRole="header" variant="figure" weight="heavy" style={styles.centred}>
        {t(reason.title)}
      </Text>
      <Text variant="large" tone="quiet" style={styles.centred}>
        {t(reason.text)}
      </Text>
      {user && <Named label={t('Signed in as')} value={user.username || String(user.accid)} />}
      {reason.mayPass && (
        <BigButton label={t('Try again')} glyph={PV_GLYPHS.sync} loading={busy} onPress={() => run(refreshProfile())} />
      )}
      {reason === SERVER_ERROR && detectCid ? <Named label={t('Support code')} value={detectCid} /> : null}
      {reason.offersDemo && user && (
        <BigButton
          label={t('See a demonstration')}
          color={PV_WARN}
          outline
          loading={busy}
          onPress={() => run(setDemoMode(true, guardKeyOf(user)))}
        />
      )}
      <LogoutButton variant="secondary" left={useLeftBehind()} />
      {detectCode ? (
        <Text variant="caption" tone="quiet" style={styles.centred}>{`${t('Status')} : ${detectCode}`}</Text>
      ) : null}
    </Screen>
  );
}

function Badge({ color, glyph }: Pick<Reason, 'color' | 'glyph'>) {
  return (
    <View style={[styles.badge, { borderColor: `${color}55`, backgroundColor: `${color}1f` }]}>
      <Icon glyph={glyph} size={44} color={useTones().ink(color)} />
    </View>
  );
}

const Named = ({ label, value }: { label: string; value: string }) => (
  <Card>
    <Text variant="caption" weight="bold" tone="quiet" style={styles.capitals}>
      {label}
    </Text>
    <Text selectable variant="title" weight="bold">
      {value}
    </Text>
  </Card>
);

const styles = StyleSheet.create({
  page: { justifyContent: 'center', gap: 16 },
  badge: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 96,
    height: 96,
    borderWidth: 1,
    borderRadius: 28,
  },
  centred: { textAlign: 'center' },
  capitals: { textTransform: 'uppercase', letterSpacing: 0.4 },
});
