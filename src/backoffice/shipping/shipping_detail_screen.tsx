import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { sentOnce } from '@/core/server/http';
import { useLoad } from '@/core/state/load';
import { readAgain, removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Icon, type Glyph } from '@/core/theme/icon';
import { PlaceMap } from '@/fleet/shared/alarm_map';
import { placeOf } from '@/fleet/shared/place';
import {
  Button,
  Empty,
  EmptyState,
  fmtAmount,
  fmtDateTime,
  InfoRow,
  LoadedView,
  Panel,
  Pill,
  Screen,
  TONES,
  UI_GLYPHS,
} from '@/kit';

import { deleteShipping, findShipment, updateShipping, type Shipment } from '../api/shipping';
import { nameOf, stateOf, STATES } from './look';

/** One shipment: where it is, and what can be done with it. */
export function ShippingDetailScreen({ route, navigation }: ScreenProps<'ShippingDetail'>) {
  const { id } = route.params;
  const t = useT();
  const loaded = useLoad(id, () => findShipment(id));
  const shipment = loaded.data;
  const state = shipment && STATES[stateOf(shipment)];

  return (
    <Screen
      title={shipment ? nameOf(shipment) : t('Shipments')}
      align="start"
      actions={
        state ? (
          <View style={styles.state}>
            <Pill filled title={t(state.label)} color={state.color} />
          </View>
        ) : undefined
      }
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
    >
      <LoadedView of={loaded} withReason empty={<Empty glyph="container" title={t('Shipment not found.')} />}>
        {(found) => (
          <>
            <Whereabouts shipment={found} />
            <About shipment={found} />
            <Actions
              shipment={found}
              onSent={loaded.reloadQuietly}
              onVehicle={(vindex) => navigation.navigate('VehicleDetail', { vindex })}
            />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

function Whereabouts({ shipment }: { shipment: Shipment }) {
  const t = useT();
  const place = placeOf(shipment);
  if (!place) {
    return (
      <Panel style={styles.nowhere}>
        <EmptyState glyph="mapstops" title={t('No GPS position yet.')} />
      </Panel>
    );
  }
  return <PlaceMap place={place} marker={{ title: nameOf(shipment) }} span={0.05} movable style={styles.map} />;
}

function About({ shipment }: { shipment: Shipment }) {
  const t = useT();
  const { containerno, bookingno, geoname, distance, estimation, date, last_update } = shipment;
  return (
    <Panel>
      <View style={styles.rows}>
        {containerno ? <InfoRow label="Container" value={containerno} /> : null}
        {bookingno ? <InfoRow label="Booking" value={bookingno} /> : null}
        {geoname ? <InfoRow label="Destination" value={geoname} /> : null}
        <InfoRow label="Distance" value={fmtAmount(distance, { decimals: [0, 2], unit: 'km' })} />
        {estimation === undefined ? null : (
          <InfoRow label="Estimation" value={`${estimation} ${t(estimation === 1 ? 'day' : 'days')}`} />
        )}
        <InfoRow label="Sent at" value={fmtDateTime(date)} />
        <InfoRow label="Last update" value={fmtDateTime(last_update)} />
      </View>
    </Panel>
  );
}

interface ActionsProps {
  shipment: Shipment;
  /** A change was sent, with whatever outcome. */
  onSent: () => void;
  onVehicle: (vindex: number) => void;
}

function Actions({ shipment, onSent, onVehicle }: ActionsProps) {
  const t = useT();
  const { write, running } = useWrite();
  const { id, vindex, arrived } = shipment;
  const name = nameOf(shipment);
  const icon = (glyph: Glyph, color: string = TONES.white) => <Icon glyph={glyph} size={16} color={color} />;
  const busy = running.length > 0;

  const deliver = async () => {
    const now = await readAgain(() => findShipment(id));
    await sentOnce(() => updateShipping(now));
  };
  const markDelivered = () =>
    write(deliver, {
      ask: { title: t('Mark as delivered'), text: fill(t('Confirm delivery of {0}?'), name) },
      key: 'delivered',
      about: name,
      title: t('Shipments'),
      refused: 'Update failed.',
      ended: onSent,
      tell: {
        title: t('Shipments'),
        text: t('Saved. Status will refresh once the vehicle enters the destination zone.'),
      },
    });
  const find = () => findShipment(id);
  const remove = () =>
    write(() => removeRecord(() => deleteShipping(id), find), {
      ask: {
        title: t('Delete'),
        text: fill(t('Delete shipment {0}?'), name),
        accept: t('Delete'),
        danger: true,
      },
      key: 'delete',
      title: t('Shipments'),
      refused: 'Delete failed.',
      ended: onSent,
      back: true,
    });

  return (
    <>
      {vindex ? (
        <Button
          title={t('View vehicle')}
          variant="secondary"
          icon={icon('travel_plan', TONES.blue)}
          onPress={() => onVehicle(vindex)}
        />
      ) : null}
      {!arrived && (
        <Button
          title={t('Mark as delivered')}
          accent={TONES.darkGreen}
          icon={icon(UI_GLYPHS.check)}
          busy={running.includes('delivered')}
          disabled={busy}
          onPress={markDelivered}
        />
      )}
      <Button
        title={t('Delete')}
        variant="danger"
        icon={icon(UI_GLYPHS.del)}
        busy={running.includes('delete')}
        disabled={busy}
        onPress={remove}
      />
    </>
  );
}

const styles = StyleSheet.create({
  state: { marginRight: 8 },
  map: { height: 200, borderRadius: 12 },
  nowhere: { padding: 16 },
  rows: { marginHorizontal: 12, marginTop: -1 },
});
