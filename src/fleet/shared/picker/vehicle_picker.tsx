import { useDeferredValue, useState, type ReactNode } from 'react';

import { Overlay } from '@/core/dialogs/overlay';
import { useT, type TextKey } from '@/core/i18n';
import { finderAsTyped } from '@/core/text/finder';
import type { GlyphName } from '@/core/theme/icon';
import { Empty, Failed, List, Loading, Screen, SearchField } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { useVehicles } from '../vehicle_provider';
import { LiveVehicleRow, VehicleRow } from './rows';

/** What a vehicle is asked for. Texts are English, translation keys. */
export interface VehicleChoice {
  /** Only these vehicles are offered; without it, the whole fleet. */
  pick?: (vehicle: VehicleRecord) => boolean;
  pickTitle?: TextKey;
  emptyText?: TextKey;
  /** Shows what each vehicle does and since when, and lets the list be pulled down to read it again. */
  cameraList?: boolean;
}

interface VehiclePickerProps {
  choice: VehicleChoice;
  onSelect: (vehicle: VehicleRecord) => void;
  onClose: () => void;
}

const CAMERA = 'camera';

/** A page over the screen that asks for one vehicle of the whole fleet, whatever group is selected elsewhere. */
export function VehiclePicker({ choice, onSelect, onClose }: VehiclePickerProps) {
  const { pick, pickTitle, emptyText, cameraList = false } = choice;
  const { allVehicles } = useVehicles('allVehicles');
  const [search, setSearch] = useState('');
  // The letter shows at once; thousands of vehicles follow without holding up the next one.
  const wanted = useDeferredValue(search);
  const Row = cameraList ? LiveVehicleRow : VehicleRow;
  return (
    <PickerPage
      title={pickTitle}
      search={search}
      onSearch={setSearch}
      onClose={onClose}
      found={findVehicles(pick ? allVehicles.filter(pick) : allVehicles, wanted)}
      renderRow={(vehicle) => <Row vehicle={vehicle} onSelect={onSelect} />}
      emptyText={emptyText}
      canRefresh={cameraList}
    />
  );
}

interface PickerPageProps {
  title?: TextKey;
  /** Beside the title. */
  count?: number | string;
  search: string;
  onSearch: (search: string) => void;
  /** The keyboard comes up with the page. */
  searchFirst?: boolean;
  /** Left out where one must be chosen. */
  onClose?: () => void;
  found: readonly VehicleRecord[];
  renderRow: (vehicle: VehicleRecord) => ReactNode;
  /** Without a search. */
  emptyText?: TextKey;
  emptyGlyph?: GlyphName;
  canRefresh?: boolean;
  /** Above the list. */
  children?: ReactNode;
}

/** The page itself, for screens with rules of their own for what is found. */
export function PickerPage(props: PickerPageProps) {
  const { title = 'Select vehicle', search, onClose, found, emptyText = 'No vehicle', canRefresh, children } = props;
  const t = useT();
  const { allVehicles, hasMore, loading, lastFetchAt, failed, refresh } = useVehicles(
    'allVehicles',
    'hasMore',
    'loading',
    'lastFetchAt',
    'failed',
    'refresh',
  );
  const [refreshing, setRefreshing] = useState(false);

  const pull = () => {
    setRefreshing(true);
    void refresh().finally(() => setRefreshing(false));
  };
  const content = () => {
    if (!allVehicles.length && loading) return <Loading />;
    if (!allVehicles.length && !lastFetchAt) return <Failed failed={failed} onRetry={() => void refresh()} />;
    return (
      <>
        {children}
        <List
          data={found}
          keyOf={({ vindex }) => vindex}
          renderItem={(vehicle) => <>{props.renderRow(vehicle)}</>}
          empty={
            hasMore && failed ? (
              <Failed failed={failed} onRetry={pull} />
            ) : (
              <Empty
                glyph={props.emptyGlyph ?? CAMERA}
                title={hasMore ? `${t('Loading')}...` : t(search.trim() ? 'No vehicle matches.' : emptyText)}
              />
            )
          }
          onRefresh={canRefresh ? pull : undefined}
          refreshing={refreshing}
        />
      </>
    );
  };
  return (
    <Overlay animation="slide" onClose={onClose}>
      <Screen
        title={t(title)}
        count={props.count}
        onBack={onClose ?? null}
        scroll={false}
        onRefresh={canRefresh ? pull : undefined}
        refreshing={refreshing}
      >
        <SearchField
          value={search}
          onChange={props.onSearch}
          placeholder={t('Search...')}
          autoFocus={props.searchFirst}
        />
        {content()}
      </Screen>
    </Overlay>
  );
}

/** By name or driver. */
export function findVehicles(vehicles: readonly VehicleRecord[], search: string) {
  const isFound = finderAsTyped(search);
  return vehicles.filter(({ tag, drv }) => isFound(tag, drv));
}
