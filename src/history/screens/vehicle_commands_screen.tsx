/*
 * Shows what equipment a vehicle has and offers the commands that go with it. The tracking record
 * is loaded by vindex, and its flags go on to the command grid and the car alarm panel. A spinner
 * replaces the whole content during a load; after a failed one the content still appears, with a
 * notice and a retry above it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { useKeyName, useLoad } from '@/core/current';
import { useT } from '@/core/i18n';
import { getVehicleTracking } from '@/fleet/api/vehicles';
import { Button, Loading, Screen, useTones } from '@/shell/kit';
import type { ScreenProps } from '@/shell/navigation';

import { CarAlarmPanel } from '../commands/car_alarm_panel';
import { CommandGrid } from '../commands/command_grid';

/** Tells one vehicle's tracker and its car alarm what to do. */
export function VehicleCommandsScreen({ route, navigation }: ScreenProps<'VehicleCommands'>) {
  const { vindex, tag = '' } = route.params;
  const t = useT();
  const { data, loading, failed, reload } = useLoad(vindex, () => getVehicleTracking(vindex));
  // The defaults cover a missing record as well as a record that lacks one of these fields. They
  // replace undefined only, but a null would fail the tests against 1 below just the same.
  const { x_immo = 0, cam = 0, lca = 0 } = data ?? {};
  // What is open or under way for one vehicle ends when another shows.
  const vehicle = useKeyName(vindex);
  // The key on the inner View does the ending: when it changes, React unmounts the grid and the
  // panel and mounts new ones with fresh state. The loading branch has the same effect, so
  // whatever they hold is also lost whenever loading becomes true.
  return (
    <Screen title={t('Commands')} subtitle={tag} onBack={() => navigation.goBack()}>
      {loading ? (
        <Loading />
      ) : (
        <View key={vehicle} style={styles.page}>
          {failed && <NotRead onRetry={reload} />}
          <View style={styles.equipment}>
            <Fitted label="Immobilizer" isFitted={x_immo === 1} />
            <Fitted label="Camera" isFitted={cam === 1} />
          </View>
          <CommandGrid vindex={vindex} tag={tag} equipment={{ x_immo, cam }} />
          <CarAlarmPanel vindex={vindex} tag={tag} fitted={lca === 1} />
        </View>
      )}
    </Screen>
  );
}

/** Without the vehicle's record nothing counts as fitted, which would otherwise look like the truth. */
function NotRead({ onRetry }: { onRetry: () => void }) {
  const t = useT();
  // Must be a six-digit hex colour, because 1f is appended to it as the alpha, 31 of 255 or about
  // 12%.
  const { error } = useTones();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { backgroundColor: `${error}1f` }]}>
      <Text style={[styles.problem, { color: error }]}>{t('Cannot contact server.')}</Text>
      <Button title={t('Retry')} variant="ghost" onPress={onRetry} />
    </View>
  );
}

/**
 * Translates label itself, so callers pass the untranslated text. The state is written out beside
 * the dot and does not rest on its colour alone.
 */
function Fitted({ label, isFitted }: { label: string; isFitted: boolean }) {
  const t = useT();
  const { colors } = useTones();
  return (
    <View style={styles.fitted}>
      <View style={[styles.dot, { backgroundColor: isFitted ? '#22c55e' : '#9ca3af' }]} />
      <Text style={[styles.text, { color: colors.text }]}>
        {t(label)} {t(isFitted ? 'installed' : 'not installed')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 16 },
  notice: { flexDirection: 'row', alignItems: 'center', paddingLeft: 12, borderRadius: 10 },
  problem: { flex: 1, fontSize: 13, fontWeight: '600' },
  equipment: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 20, rowGap: 6 },
  fitted: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { fontSize: 13 },
});
