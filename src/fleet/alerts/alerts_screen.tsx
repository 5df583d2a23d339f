/*
 * Settles whose alarms and which days are shown, and leaves showing them to AccountAlerts. Until a
 * range is picked, both its ends are the day of the last look, which moves on by itself; a picked
 * range stays. The route's parameters carry an arrival from a notification and are cleared once it
 * has been dealt with.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useInView } from '@/core/navigation/in_view';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { useSearch } from '@/core/state/search';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { today } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { Screen, Text, useTones } from '@/kit';

import { AccountAlerts } from './account_alerts';

/** What the account's vehicles raised over some days, by vehicle. */
export function AlertsScreen({ route, navigation }: ScreenProps<'Alerts'>) {
  const { user } = useAuth();
  // Without a user both ids are 0. They form the key below, so a change of either mounts
  // AccountAlerts anew, while range and search live here and outlast it.
  const accountId = user?.accid ?? 0;
  const subId = user?.subid ?? 0;
  const lookedOn = useLastLook();
  // Undefined as long as the user has picked nothing, which is what lets the day move on.
  const [range, setRange] = useState<{ from: string; to: string }>();
  const search = useSearch();

  // Set in an effect, because changing the navigator's options while rendering would update
  // another component.
  useEffect(() => navigation.setOptions({ headerRight: () => <SettingsButton /> }), [navigation]);

  return (
    <Screen scroll={false}>
      <AccountAlerts
        key={`${accountId}:${subId}`}
        accountId={accountId}
        subId={subId}
        from={range?.from ?? lookedOn}
        to={range?.to ?? lookedOn}
        onRange={(from, to) => setRange({ from, to })}
        search={search}
        arrival={route.params ?? {}}
        onArrived={() => navigation.setParams({ fromNotif: false, vindex: undefined, alarmType: undefined })}
      />
    </Screen>
  );
}

/** The day on which the user last looked. */
function useLastLook() {
  const inView = useInView();
  const now = useEachSecond(today);
  const [day, setDay] = useState(now);
  // Setting state while rendering makes React render again at once, and the comparison ends that
  // after one turn. If midnight passes out of view, the old day stays until the screen is looked
  // at again.
  if (inView && now !== day) setDay(now);
  return day;
}

function SettingsButton() {
  const t = useT();
  const colors = useColors();
  const { tint } = useTones();
  // The "1a" appended to the primary colour is its opacity, 26 of 255 or about a tenth, which
  // needs that colour to be written as "#rrggbb".
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => navigate('NotificationSettings')}
      style={({ pressed }) => [styles.button, { backgroundColor: `${colors.primary}1a` }, pressed && styles.pressed]}
    >
      <Icon name="cog" size={15} color={tint} />
      <Text maxFontSizeMultiplier={1.3} variant="small" weight="semibold" tone="tint">
        {t('Notifications')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    marginRight: 8,
    paddingHorizontal: 12,
    borderRadius: 12,
  },
  pressed: { opacity: 0.6 },
});
