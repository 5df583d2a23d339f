import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';

import { syncBadges } from '../api/drivers';

/** The trackers know the badges of before: says so, and sends them the present ones. */
export function BadgeBanner({ dirty }: { dirty: Pick<Loaded<boolean>, 'change' | 'reloadQuietly'> }) {
  const t = useT();
  const { toast } = useAppAlert();
  const { colors } = useTones();
  const { write, busy } = useWrite();
  const send = () =>
    write(syncBadges, {
      refused: 'Could not sync',
      // Without an answer the trackers may know the badges all the same.
      ended: dirty.reloadQuietly,
      done(vehicles) {
        dirty.change(() => false);
        toast(fill(t('Badge sync started on {0} vehicles'), vehicles), { type: 'success' });
      },
    });
  return (
    <Pressable
      accessibilityRole="button"
      aria-busy={busy}
      disabled={busy}
      onPress={send}
      style={({ pressed }) => [
        styles.banner,
        { backgroundColor: colors.warningLight, borderBottomColor: colors.warning },
        pressed && styles.pressed,
      ]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={colors.text} style={styles.sign} />
      ) : (
        <Icon glyph="cycle" size={18} color={colors.text} style={styles.sign} />
      )}
      <Text variant="caption" weight="semibold" style={styles.text}>
        {t('Badges changed — sync to trackers')}
      </Text>
      <Text variant="small" weight="heavy">
        {t('Sync')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
  },
  pressed: { opacity: 0.6 },
  sign: { width: 20, textAlign: 'center' },
  text: { flex: 1 },
});
