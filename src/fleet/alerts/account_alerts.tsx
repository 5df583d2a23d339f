/*
 * Shows the alarms of one account over a range of days, as groups by vehicle or, once a vehicle is
 * chosen, as that vehicle's own view with a detail sheet over it. A single store, made on the
 * first render, is told by effects what to show, when to reload and when to rest. Rendering merges
 * its alarms with those looked up for a search or a vehicle, then filters by code, groups and
 * counts them. An arrival from a notification opens its vehicle first and the alarm's sheet a
 * moment later.
 */
import { useDeferredValue, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { useInView } from '@/core/navigation/in_view';
import { useBack } from '@/core/navigation/use_back';
import type { useSearch } from '@/core/state/search';
import { useStore } from '@/core/state/store';
import { Empty, Failed, fmtAmount, Loading, OldNotice } from '@/kit';
import type { MapType } from '@/platform/map/types';

import type { AlarmRow } from '../api/alarms';
import { AlertDetailSheet } from './alert_detail_sheet';
import { AlertMediaViewer } from './alert_media_viewer';
import { AlertsStore, answers } from './alerts_store';
import type { Media } from './captures';
import { findArrival, followedBy, groupByVehicle, searchGroups, withCodes, type Arrival } from './grouping';
import { useLookedFor } from './looked_for';
import { OverviewBar, TypeChips } from './overview';
import { RangeBar } from './range_bar';
import { VehicleList } from './vehicle_list';
import { VehicleView } from './vehicle_view';

/** Lets the list be seen before the alarm's sheet covers it. */
const SHEET_AFTER = 300;

interface AccountAlertsProps {
  accountId: number;
  subId: number;
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
  onRange: (from: string, to: string) => void;
  search: ReturnType<typeof useSearch>;
  arrival: Arrival;
  onArrived: () => void;
}

/** The alerts of one account and sub-user; another one gets another of these, so that nothing stays behind. */
export function AccountAlerts({ accountId, subId, from, to, onRange, search, arrival, onArrived }: AccountAlertsProps) {
  const t = useT();
  const inView = useInView();
  // The initializer runs once, so a later change of accountId or subId would not reach the store:
  // the parent has to mount a new component for it, which it does by its key.
  const [store] = useState(() => new AlertsStore(accountId, subId));
  const { alarms, hasMore, readingOn, summary, answered, loading, refreshing, failed } = useStore(store.state);
  const [chosen, setChosen] = useState<readonly number[]>([]);
  const [expanded, setExpanded] = useState(true);
  const [vehicle, setVehicle] = useState<{ vindex: number; tag: string }>();
  const [alarm, setAlarm] = useState<AlarmRow>();
  const [mapType, setMapType] = useState<MapType>('standard');
  const [media, setMedia] = useState<Media>();

  // Joined to a string, so that the effect below compares by value and not by array identity:
  // [301, 300] becomes "301,300".
  const codes = chosen.join(',');
  useEffect(() => {
    void store.show({ from, to, codes });
    return () => store.stop();
  }, [store, from, to, codes]);

  // A tab lives on for days: what happened since shows when the user comes back to it.
  useEffect(() => {
    // Effects run in the order they are written, so on a first mount in view show() has been
    // called before this reload(). Going out of view runs the cleanup, which lets the store rest.
    if (!inView) return;
    void store.reload();
    return () => store.rest();
  }, [store, inView]);

  // The alarm whose vehicle is open already but whose sheet is still to come.
  const [awaited, setAwaited] = useState<AlarmRow>();
  // Sees the arrival and onArrived of the latest render, so the effect below need not depend on
  // them and reload whenever the parent passes new ones.
  const arrive = useEffectEvent(() => {
    const state = store.state.get();
    // While loading, the list may still be the former one. Where nothing is found, the
    // subscription stays and the next change of state tries again.
    const found = state.loading ? undefined : findArrival(arrival, state.alarms);
    if (!found) return;
    setAlarm(undefined);
    setVehicle(found.vehicle);
    setAwaited(found.alarm);
    // The parent clears the arrival on this call: fromNotif turns false, the subscription ends,
    // and a vehicle that the user has left is not opened again.
    onArrived();
  });
  // alarmType is not read in the effect but is one of its dependencies: a second notification for
  // the same vehicle with another type has to reload too.
  const { fromNotif, vindex, alarmType } = arrival;
  useEffect(() => {
    if (!fromNotif || !vindex) return;
    // Subscribed before the reload, so that no change made by it is missed.
    const stop = store.state.subscribe(() => arrive());
    // The pressed alarm is newer than what shows, where an older one of its kind may stand.
    void store.reload();
    return stop;
  }, [store, fromNotif, vindex, alarmType]);
  useEffect(() => {
    if (!awaited) return;
    const timer = setTimeout(() => {
      setAwaited(undefined);
      setAlarm(awaited);
    }, SHEET_AFTER);
    // Leaving the vehicle within the 300 ms clears awaited, and with it this timer.
    return () => clearTimeout(timer);
  }, [awaited]);

  const leaveVehicle = () => {
    setVehicle(undefined);
    setAlarm(undefined);
    // Without this a late timer would set an alarm whose sheet then covers the next vehicle to be
    // opened.
    setAwaited(undefined);
  };
  useBack(vehicle !== undefined && inView, leaveVehicle);

  const { wanted, field } = search;
  // True while the field has run ahead of the search: " LT 12 " with "LT 12" wanted counts as
  // settled.
  const isTyping = field.value.trim() !== wanted;
  // Where the store has the whole list, undefined is passed in place of the answered query. Text
  // that is still being typed is passed as no search.
  const lookedFor = useLookedFor(hasMore ? answered : undefined, {
    search: isTyping ? '' : wanted,
    vindex: vehicle?.vindex,
  });
  const { byVehicle } = lookedFor;
  const listed = withCodes(followedBy(alarms, [...byVehicle.values()].flat()), codes);
  // Groups are searched by the field's own text, not by wanted, so the list narrows before the
  // search settles. The deferred value lets React draw the typed letter first.
  const groups = searchGroups(groupByVehicle(listed), useDeferredValue(field.value));
  /** The vehicles that show may have older alarms than were read. */
  const isPart = hasMore && !(wanted && byVehicle.size && groups.every(({ vindex }) => byVehicle.has(vindex)));
  const held = fmtAmount(alarms.length);
  // As long as more may come, an empty list shows as loading and does not claim that there are no
  // alarms.
  const isComing = hasMore && (loading || readingOn || isTyping || lookedFor.looking);
  const none = isComing ? (
    <Loading />
  ) : (
    <Empty title={isPart ? fill(t('Nothing among the newest {0}'), held) : t('No alert')} />
  );
  const refresh = () => void store.reload({ byUser: true });
  const retry = failed && !loading ? <OldNotice failed={failed} onRetry={refresh} /> : null;
  const viewer = media && <AlertMediaViewer media={media} onClose={() => setMedia(undefined)} />;

  // A vehicle chosen before anything was answered waits: the list's loading or failure shows
  // below, and the vehicle's view takes over with the first answer.
  if (vehicle && answered) {
    return (
      <>
        {retry}
        <VehicleView
          tag={vehicle.tag}
          alarms={listed.filter((one) => one.vindex === vehicle.vindex)}
          hasMore={hasMore && !byVehicle.has(vehicle.vindex)}
          none={none}
          summary={summary}
          onBack={leaveVehicle}
          onOpen={setAlarm}
          onViewMedia={setMedia}
          onRefresh={refresh}
          refreshing={refreshing}
        />
        {alarm && (
          <AlertDetailSheet
            alarm={alarm}
            summary={summary}
            mapType={mapType}
            onMapTypeChange={setMapType}
            onViewMedia={setMedia}
            onClose={() => setAlarm(undefined)}
          />
        )}
        {viewer}
      </>
    );
  }

  // Counted from the groups, so the number follows the search and the chosen codes.
  const count = groups.reduce((sum, group) => sum + group.alerts.length, 0);
  // The full failure is for the case that nothing was answered. With an earlier answer at hand,
  // the list stays and the notice stands above it.
  return (
    <>
      <RangeBar
        from={from}
        to={to}
        onChange={onRange}
        search={field}
        loading={loading || readingOn}
        onRefresh={refresh}
      />
      <OverviewBar
        count={count}
        of={isPart ? fill(t('Among the newest {0}'), held) : undefined}
        expanded={expanded}
        onPress={() => setExpanded(!expanded)}
      />
      {expanded && summary.length > 0 && (answered || loading) && (
        <TypeChips summary={summary} codes={chosen} onChange={setChosen} />
      )}
      {answered && retry}
      <View style={styles.list}>
        {answered ? (
          // Until another day's alarms are there, the former ones show that they are not it.
          <View style={[styles.fill, !answers(answered, { from, to, codes }) && styles.former]}>
            <VehicleList
              groups={groups}
              hasMore={isPart}
              none={none}
              onOpen={setVehicle}
              onRefresh={refresh}
              refreshing={refreshing}
            />
          </View>
        ) : loading ? (
          <Loading />
        ) : (
          <Failed text={t('Cannot contact server.')} failed={failed} onRetry={refresh} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, flexShrink: 1, flexBasis: 180 },
  fill: { flex: 1 },
  former: { opacity: 0.45 },
});
