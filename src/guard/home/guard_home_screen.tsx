/*
 * Lays out the guard's first page from the shared guard state: the SOS button and what became of
 * the call, the control centre's number, and the duties below. Pulling the page down and the quiet
 * poll both ask the server, but only the pull shows itself as refreshing. What they bring is read
 * back through `useGuard`, not from their results.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePoll } from '@/core/state/poll';
import { Screen, SectionTitle, Text, useTones } from '@/kit';

import { refreshProfile, refreshReferenceData } from '../engine/profile';
import { raiseSos } from '../engine/sos';
import { useGuard, type GuardState } from '../engine/state';
import { syncAtOnce } from '../engine/sync';
import { PV_WARN } from '../kit';
import { SyncPill } from '../shared/sync_pill';
import { CallButton } from './call_button';
import { Duty } from './duty';
import { SosButton } from './sos_button';
import { SosCard } from './sos_card';
import { sosStatus } from './sos_status';

const ASKS_EVERY = 30_000;

export function GuardHomeScreen({ navigation }: ScreenProps<'GuardHome'>) {
  const t = useT();
  const guard = useGuard();
  const [refreshing, setRefreshing] = useState(false);
  const [touched, setTouched] = useState(false);
  const { profile, demo, detectCode } = guard;
  const sos = sosStatus(guard);
  const phone = profile?.tenant.control_phone ?? '';

  // Whoever called for help learns by themselves that somebody has taken it in hand.
  const isAwaited = sos?.stage === 'sent' && Boolean(profile?.open_sos || detectCode);
  const [asking, setAsking] = useState(false);
  // `finally` clears the flag after a failed request too; otherwise the poll would be told for
  // good that a reading is still under way. `refreshing` is left alone, so the page does not show
  // these requests.
  const ask = () => {
    setAsking(true);
    void refreshProfile().finally(() => setAsking(false));
  };
  usePoll({ reading: asking, reloadQuietly: ask }, ASKS_EVERY, !isAwaited);

  const refresh = () => {
    // The page stays refreshing until the slowest of the three is done. `allSettled` waits for the
    // others when one fails, so a failure neither ends it early nor leaves it on.
    setRefreshing(true);
    void Promise.allSettled([refreshProfile(), refreshReferenceData(), syncAtOnce()]).then(() => setRefreshing(false));
  };

  return (
    <Screen
      title={profile?.person.name || '—'}
      subtitle={profile ? dutyOf(profile) : t('Loading…')}
      onBack={null}
      actions={<SyncPill />}
      onRefresh={refresh}
      refreshing={refreshing}
      still={touched}
    >
      {demo && <DemonstrationBanner />}
      <SosButton onTrigger={() => void raiseSos()} onTouch={setTouched} />
      {(!sos || 'raisedAt' in sos) && <CallButton phone={phone} outline />}
      <SosCard status={sos} phone={phone} />
      <SectionTitle title={t('My duty')} />
      <Duty guard={guard} onStart={() => navigation.navigate('GuardPatrols')} />
    </Screen>
  );
}

/**
 * Parts that are missing or empty drop out together with their dot. Only the first site counts,
 * and the tenant's name stands in when there is no site or it has no name: badge "12" without a
 * site at tenant "North" gives "12 · North", and without a badge just "North".
 */
const dutyOf = ({ person, sites: [site], tenant }: NonNullable<GuardState['profile']>) =>
  [person.badge, site?.name || tenant.name].filter(Boolean).join(' · ');

/** Nothing else tells made-up patrols from real ones, and here no SOS reaches anybody. */
function DemonstrationBanner() {
  const t = useT();
  const { ink } = useTones();
  return (
    <View style={styles.banner}>
      <Text weight="bold" color={ink(PV_WARN)} style={styles.centred}>
        {t('Demonstration data')}
      </Text>
      <Text variant="small" style={styles.centred}>
        {t('An SOS reaches nobody here.')}
      </Text>
    </View>
  );
}

/**
 * The two digits added to the colour are its opacity, 66 for 40% and 1a for about 10%, which works
 * only while PV_WARN is written as # and six digits.
 */
const styles = StyleSheet.create({
  banner: {
    gap: 2,
    padding: 10,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: `${PV_WARN}66`,
    backgroundColor: `${PV_WARN}1a`,
  },
  centred: { textAlign: 'center' },
});
