import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { inWords } from '@/core/server/failure_texts';
import { Refused } from '@/core/server/replies';
import { useAuth } from '@/core/session/session_context';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { Icon } from '@/core/theme/icon';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Empty, Failed, IconButton, Loading, OldNotice, Screen, Text, UI_GLYPHS, useTones } from '@/kit';

import { getStats } from '../api/storage';
import { CameraTabs } from '../frame/camera_tabs';
import { useFreeOrientation } from '@/kit/frame/turning';
import type { CameraTabParams } from '../route_params';
import { CountsBand, useViewMode } from './counts_band';
import type { CameraFileEntry } from './entries';
import { useFileActions } from './file_actions';
import { FileList } from './file_list';
import { DateBanner, DateMenu } from './filters/date_filter';
import { EventBanner, EventFilter } from './filters/event_filter';
import { visibleEntries } from './filters/rules';
import { useFilters } from './filters/use_filters';
import { useListing } from './listing';
import { WithViewer } from './viewers/with_viewer';

const NONE: readonly CameraFileEntry[] = [];

/** The clips and pictures that a vehicle's cameras have uploaded. */
export function CameraFilesScreen({ route }: ScreenProps<'CameraFiles'>) {
  const params = route.params ?? {};
  const name = useVehicleName(params);
  // What is open in it belongs to one account and one unit.
  const key = useKeyName([params.vindex, params.imei]);
  if (name === undefined && params.vindex !== undefined && !params.imei) return <UnknownVehicle />;
  return <Gallery key={key} {...params} tag={name} />;
}

function Gallery(params: CameraTabParams) {
  const t = useT();
  useFreeOrientation();
  const listing = useListing(params);
  const { filters, ready, setDate, keepEvents, resetEvents, renew } = useFilters();
  const [mode, setMode] = useViewMode();
  const { actions, busy } = useFileActions(listing);
  const [viewed, setViewed] = useState<CameraFileEntry>();
  const all = (ready && mode && listing.entries) || NONE;
  const visible = visibleEntries(all, filters);
  const waiting = !ready || !mode || (listing.loading && !all.length);
  const refresh = () => {
    renew();
    listing.reload();
  };

  const nothing = () => {
    if (waiting) return <Loading />;
    if (listing.failed && !all.length) return <Unlisted failure={listing.failed} onRetry={refresh} />;
    if (!listing.entries) return <Empty glyph="video" title={t('No IMEI for this vehicle')} />;
    if (filters.date) return <Empty glyph="video" title={t('No files for this period')} />;
    if (all.length) return <Empty glyph={UI_GLYPHS.filter} title={t('No files for these event types')} />;
    return <Empty glyph="video" title={t('No files yet')} subtitle={t('Upload files from the Playback tab')} />;
  };

  return (
    <WithViewer entry={viewed} actions={actions} busy={busy} onClose={() => setViewed(undefined)}>
      <Screen
        title={params.tag ? <VehicleTitle tag={params.tag} /> : t('Medias')}
        subtitle={<Holdings isWholeAccount={listing.isWholeAccount} />}
        align="start"
        scroll={false}
        actions={
          <>
            <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" onPress={refresh} />
            <EventFilter entries={all} filters={filters} onKeep={keepEvents} onReset={resetEvents} />
            <DateMenu filter={filters.date} onChange={setDate} />
          </>
        }
      >
        <DateBanner filter={filters.date} onChange={setDate} />
        {!waiting && <EventBanner entries={all} filters={filters} onReset={resetEvents} />}
        <CameraTabs current="CameraFiles" params={{ ...params, imei: listing.ownImei }} />
        {!waiting && listing.entries && <CountsBand entries={visible} mode={mode} onMode={setMode} />}
        {all.length > 0 && listing.failed && !listing.loading && (
          <OldNotice failed={listing.failed} onRetry={refresh} />
        )}
        <FileList
          entries={visible}
          mode={mode ?? 'list'}
          page={JSON.stringify(filters)}
          empty={nothing()}
          refreshing={listing.refreshing && !waiting}
          onRefresh={refresh}
          actions={actions}
          busy={busy}
          onPlay={setViewed}
        />
      </Screen>
    </WithViewer>
  );
}

/** How much room the account's uploads take; and it says so when the files below may be any vehicle's. */
function Holdings({ isWholeAccount }: { isWholeAccount: boolean }) {
  const t = useT();
  const { quiet } = useTones();
  const accid = useAuth().user?.accid;
  const size = useLoad(accid, () => getStats(accid)).data?.total_size_human;
  if (!size && !isWholeAccount) return null;
  return (
    <View style={styles.holdings}>
      {size ? <Icon name="disk" size={11} color={quiet} /> : null}
      <Text numberOfLines={1} variant="note" tone="quiet" style={styles.size}>
        {[size, isWholeAccount && t('All vehicles')].filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
}

/** What the storage server said is shown as it came. */
function Unlisted({ failure, onRetry }: { failure: Error; onRetry: () => void }) {
  const t = useT();
  const said = failure instanceof Refused ? t(inWords(failure.message, '')) : '';
  return <Failed text={said || t('Cannot contact server.')} reason={t('Pull down to retry')} onRetry={onRetry} />;
}

const styles = StyleSheet.create({
  holdings: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  size: { flexShrink: 1 },
});
