import { useIsFocused } from '@react-navigation/native';
import { useDeferredValue, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useBack } from '@/core/navigation/use_back';
import { Empty, Failed, IconButton, List, OldNotice, Screen, UI_GLYPHS } from '@/kit';

import { GroupPanel } from '../map/panels/group_panel';
import { StaleNotice } from '../shared/stale_notice';
import { useVehicles } from '../shared/vehicle_provider';
import { FilterChips } from './filter_chips';
import { findVehicles, inListOrder, type StatusFilter } from './list_rules';
import { SearchBar } from './search_bar';
import { VehicleCard } from './vehicle_card';

const TRUCK = 'road-truck';

/** The group's vehicles, those in alarm first. */
export function VehicleListScreen({ navigation }: ScreenProps<'Vehicles'>) {
  const t = useT();
  const fleet = useVehicles(
    'vehicles',
    'groups',
    'selectedGroupId',
    'shownGroupId',
    'setSelectedGroupId',
    'groupHasMore',
    'loading',
    'syncing',
    'lastFetchAt',
    'failed',
    'refresh',
  );
  const { groups, selectedGroupId, setSelectedGroupId, failed, refresh } = fleet;
  // Drawing all cards in sight takes a slow phone a while: touches come in between.
  const drawn = useDeferredValue(fleet);
  const { vehicles, shownGroupId, groupHasMore, loading, syncing, lastFetchAt } = drawn;
  const [groupsOpen, setGroupsOpen] = useState(false);
  useBack(useIsFocused() && groupsOpen, () => setGroupsOpen(false));
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<StatusFilter>('all');
  const [refreshing, setRefreshing] = useState(false);
  // Letters show at once; the list follows when there is time.
  const wanted = useDeferredValue(search);
  const shown = findVehicles(inListOrder(vehicles), filter, wanted);

  const hasGroups = groups.length > 1;
  const nameOf = (id?: number) => (hasGroups ? groups.find(({ i }) => i === id)?.n : undefined);
  /** Until the chosen group's vehicles are there, the former ones show that they are not it. */
  const isFormer = shownGroupId !== drawn.selectedGroupId;
  const isMissing = isFormer && !syncing;
  useEffect(() => navigation.setOptions({ headerRight: () => <RefreshButton /> }), [navigation]);
  /** A vehicle that the chosen group lacks may well be in another one, and the first group is chosen unasked. */
  const elsewhere = nameOf(selectedGroupId) && {
    action: t('All groups'),
    onAction: () => setSelectedGroupId(undefined),
  };
  const pull = () => {
    setRefreshing(true);
    refresh().finally(() => setRefreshing(false));
  };

  return (
    <Screen scroll={false}>
      <SearchBar
        search={search}
        onSearch={setSearch}
        onGroups={hasGroups ? () => setGroupsOpen(!groupsOpen) : undefined}
        groupsOpen={groupsOpen}
        group={nameOf(selectedGroupId)}
      />
      <View style={styles.body}>
        {vehicles.length ? (
          isMissing ? (
            <OldNotice failed={failed} onRetry={pull} />
          ) : (
            <StaleNotice readAt={fleet.lastFetchAt} kept={vehicles} failed={failed} />
          )
        ) : null}
        <View style={[styles.body, isFormer && styles.former]}>
          <FilterChips
            vehicles={vehicles}
            hasMore={groupHasMore}
            all={nameOf(shownGroupId) ?? t(hasGroups && shownGroupId === undefined ? 'All groups' : 'All')}
            filter={filter}
            onFilter={setFilter}
          />
          <List
            // Other vehicles begin at the top.
            key={`${shownGroupId} ${filter} ${wanted}`}
            heavy
            data={shown}
            keyOf={({ vindex }) => vindex}
            renderItem={(vehicle) => <VehicleCard vehicle={vehicle} />}
            onRefresh={pull}
            refreshing={refreshing}
            empty={
              loading || (groupHasMore && !failed) || (isFormer && syncing) ? (
                <Empty glyph={TRUCK} title={`${t('Loading')}...`} />
              ) : lastFetchAt && !isMissing && !groupHasMore ? (
                <Empty glyph={TRUCK} title={t('No vehicle')} {...elsewhere} />
              ) : (
                <Failed text={t('Cannot contact server.')} failed={failed} onRetry={pull} />
              )
            }
          />
        </View>
        {groupsOpen && hasGroups && (
          <>
            <Pressable aria-hidden tabIndex={-1} onPress={() => setGroupsOpen(false)} style={StyleSheet.absoluteFill} />
            <View style={styles.groups}>
              <GroupPanel
                onChoose={(id) => {
                  setSelectedGroupId(id);
                  setGroupsOpen(false);
                }}
              />
            </View>
          </>
        )}
      </View>
    </Screen>
  );
}

function RefreshButton() {
  const { refresh } = useVehicles('refresh');
  const [busy, setBusy] = useState(false);
  const press = () => {
    setBusy(true);
    refresh().finally(() => setBusy(false));
  };
  return <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" disabled={busy} onPress={press} />;
}

const styles = StyleSheet.create({
  body: { flex: 1 },
  former: { opacity: 0.45 },
  groups: { position: 'absolute', top: 4, right: 8, maxWidth: '95%' },
});
