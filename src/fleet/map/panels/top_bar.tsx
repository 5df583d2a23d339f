/*
 * Draws the floating bar that shows the online and total vehicle counts, with up to three more
 * parts around them depending on the data. A user whose partner flag is 1 gets a button to the
 * account switch, a fleet with vehicles gets the connection gauge, and more than one group brings
 * the group button. The session and the vehicle provider supply the data; opening the groups or
 * the chart is left to the parent.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { Text } from '@/kit/look/text';

import { useVehicles } from '../../shared/vehicle_provider';
import { ConnectionGauge } from './connection_gauge';
import { Floating, MapButton } from './floating';

/**
 * The parent holds whether the groups are open; the bar only shows that state and reports presses.
 */
interface TopBarProps {
  groupsOpen: boolean;
  onGroups: () => void;
  onChart: () => void;
}

/** Whose fleet this is, and how much of it is connected. */
export function TopBar({ groupsOpen, onGroups, onChart }: TopBarProps) {
  const t = useT();
  const colors = useColors();
  const { user } = useAuth();
  const { groups, vehicleCount } = useVehicles();
  // Both numbers come from the provider's own count and not from the length of its vehicle list.
  // With 12 of 40 online the text reads "12/40"; a total of 0 reads "0/0" and leaves the gauge
  // out.
  const { online, total } = vehicleCount;
  return (
    <Floating style={styles.bar}>
      {user?.partner === 1 && (
        <Pressable accessibilityRole="button" onPress={() => navigate('AccountSwitch')} style={styles.account}>
          <Icon name="switch" size={16} color={colors.iconActive} />
          <Text numberOfLines={1} variant="small" weight="semibold" style={styles.company}>
            {user.company || t('Change')}
          </Text>
        </Pressable>
      )}
      <View accessible role="img" accessibilityLabel={`${t('Online')} ${online}/${total}`} style={styles.count}>
        <Icon name="road-truck" size={18} color={colors.iconActive} />
        <Text numberOfLines={1} weight="bold" style={styles.online}>
          {`${online}/${total}`}
        </Text>
      </View>
      {total > 0 && <ConnectionGauge online={online} total={total} onPress={onChart} />}
      {groups.length > 1 && (
        <MapButton plain icon="dots-three-vertical" label="Groups" active={groupsOpen} onPress={onGroups} />
      )}
    </Floating>
  );
}

/**
 * When space is short the account button shrinks and its name is cut to one line, since the bar,
 * the button and the name may all shrink. The count has no flexShrink and keeps its width. Tabular
 * digits are equally wide, so the bar does not shift when one digit replaces another.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, minHeight: 44, overflow: 'hidden' },
  account: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 6,
    minWidth: 44,
    maxWidth: 150,
    minHeight: 44,
    paddingLeft: 12,
  },
  company: { flexShrink: 1 },
  count: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12 },
  online: { fontVariant: ['tabular-nums'] },
});
