/*
 * Condenses the guard's outbox, storage and network state into one small pill that opens the
 * `GuardSync` screen. `syncLabel` picks colour, text and number without any React, and `SyncPill`
 * translates and draws them. While a synchronisation runs, a spinner replaces the dot but the
 * label stays.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { useGuard, type GuardState } from '../engine/state';
import { PV_ACCENT, PV_DANGER, PV_OK, PV_WARN } from '../kit';

/** How the delivery stands: its colour, a number where there is one, and a text for `t`. */
export function syncLabel({ outbox, isStorageFull, online }: Pick<GuardState, 'outbox' | 'isStorageFull' | 'online'>) {
  // Whatever is not `DEAD` counts as pending: three items of which one is dead give 1 and 2.
  const dead = outbox.filter(({ state }) => state === 'DEAD').length;
  const pending = outbox.length - dead;
  // The order of these cases decides what the guard sees. Unsaved entries outrank a missing
  // network, and a failure outranks what waits: online with one dead and two pending, the pill
  // says "1 failed" and leaves the two out.
  if (isStorageFull && pending > 0) return { color: PV_DANGER, says: 'Not saved', after: pending };
  if (!online) return { color: PV_WARN, says: 'Offline', after: pending };
  if (dead > 0) return { color: PV_DANGER, before: dead, says: 'failed' };
  return pending > 0 ? { color: PV_ACCENT, before: pending, says: 'to send' } : { color: PV_OK, says: 'Synced' };
}

/** In the guard's headers: whether everything has been delivered. Leads to what has not. */
export function SyncPill() {
  const t = useT();
  const guard = useGuard();
  const { color, before, says, after } = syncLabel(guard);
  const { tint } = useTones(color);
  // A number of 0 is left out. Offline with three pending gives "Offline · 3", with none just
  // "Offline".
  const label = `${before ? `${before} ` : ''}${t(says)}${after ? ` · ${after}` : ''}`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={() => navigate('GuardSync')}
      style={[styles.pill, { borderColor: `${color}66`, backgroundColor: `${color}1a` }]}
    >
      {guard.syncing ? (
        <ActivityIndicator aria-hidden size="small" color={tint} style={styles.spinner} />
      ) : (
        <View style={[styles.dot, { backgroundColor: tint }]} />
      )}
      <Text numberOfLines={1} variant="caption" weight="bold" color={tint} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 32,
    maxWidth: 170,
    borderWidth: 1,
    borderRadius: 16,
    paddingHorizontal: 10,
    marginRight: 8,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  spinner: { width: 8, transform: [{ scale: 0.7 }] },
  label: { flexShrink: 1 },
});
