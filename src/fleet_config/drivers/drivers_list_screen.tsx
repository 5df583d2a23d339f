import { useDeferredValue, useState } from 'react';
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { finder } from '@/core/text/finder';
import { Icon } from '@/core/theme/icon';
import { atLeast, ChipRow, Empty, ListRow, LoadedList, Screen, SearchField, useTones } from '@/kit';

import { checkBadgesDirty, DRIVER_PAGES, listDriverGroups, listDrivers, type Driver } from '../api/drivers';
import { BadgeBanner } from './badge_banner';
import { DriverAvatar } from './driver_photo';
import { useEditorChanges } from './last_change';

const EVERY_GROUP = 0;

export function DriversListScreen({ navigation }: ScreenProps<'DriversList'>) {
  const t = useT();
  const { drivers, groups, group, setGroup, badges, reload } = useDrivers();
  const [search, setSearch] = useState('');
  // The letter shows at once; thousands of drivers follow without holding up the next one.
  const isFound = finder(useDeferredValue(search));
  const found = drivers.data?.filter((one) => isFound(one.drivername, one.badgenum, one.mobilephone));
  const chips = groups.map(({ id, name, total }) => ({ value: id, name: `${name} ${total}` }));

  return (
    <Screen
      title={t('Drivers list')}
      count={found && atLeast(found.length, drivers.hasMore)}
      onRefresh={reload}
      refreshing={drivers.loading}
      scroll={false}
    >
      {badges.data && <BadgeBanner dirty={badges} />}
      <SearchField value={search} onChange={setSearch} placeholder={t('Search a driver...')} />
      {chips.length > 0 && (
        <ChipRow options={[{ value: EVERY_GROUP, label: 'All' }, ...chips]} value={group} onChange={setGroup} />
      )}
      <LoadedList
        of={{ ...drivers, reload }}
        rows={found}
        keyOf={({ id }) => id}
        renderItem={(driver) => (
          <DriverRow driver={driver} onPress={() => navigation.navigate('DriverEdit', { driver })} />
        )}
        empty={<Empty glyph="driver" title={t(search ? 'No driver matches.' : 'No drivers.')} />}
        withReason
        onAdd={() => navigation.navigate('DriverEdit')}
      />
    </Screen>
  );
}

function useDrivers() {
  const groups = useLoad('driver groups', listDriverGroups);
  const [chosen, setGroup] = useState(EVERY_GROUP);
  // It may have been deleted since.
  const group = groups.data?.some(({ id }) => id === chosen) ? chosen : EVERY_GROUP;
  const drivers = usePages(group, (asked) => listDrivers({ groupid: group, ...asked }), DRIVER_PAGES);
  const badges = useLoad('badges', checkBadgesDirty);
  useEditorChanges(drivers);
  useReloadOnFocus(groups);
  useReloadOnFocus(drivers);
  useReloadOnFocus(badges);

  const reload = () => {
    drivers.reload();
    groups.reloadQuietly();
    badges.reloadQuietly();
  };
  return { drivers, groups: groups.data ?? [], group, setGroup, badges, reload };
}

function DriverRow({ driver, onPress }: { driver: Driver; onPress: () => void }) {
  const t = useT();
  const { quiet } = useTones();
  const { id, drivername, gname, mobilephone, badgenum } = driver;
  return (
    <ListRow
      left={<DriverAvatar driver={driver} />}
      title={drivername || `#${id}`}
      subtitle={[gname, mobilephone].filter(Boolean).join(' · ')}
      right={
        badgenum ? (
          <View role="img" aria-label={t('Badge')}>
            <Icon glyph="vcard" size={18} color={quiet} />
          </View>
        ) : undefined
      }
      onPress={onPress}
    />
  );
}
