import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { CountChips, Empty, ListPage } from '@/kit';

import { pageOfShipping, SHIPPING_PAGES } from '../api/shipping';
import { stateOf, STATES } from './look';
import { ShipmentCard } from './shipment_card';

/** What the fleet's vehicles carry, and whether it has arrived. */
export function ShippingListScreen({ navigation }: ScreenProps<'ShippingList'>) {
  const t = useT();
  const shipments = usePages('shipments', pageOfShipping, SHIPPING_PAGES);
  useReloadOnFocus(shipments);
  const [state, setState] = useState<keyof typeof STATES>();
  const all = shipments.data ?? [];
  const kind = (value: keyof typeof STATES) => ({
    value,
    label: STATES[value].label,
    color: STATES[value].color,
    count: all.filter((shipment) => stateOf(shipment) === value).length,
  });

  return (
    <ListPage
      title={t('Shipments')}
      subtitle={(shown, more) => `${shown}${more}/${all.length}${more}`}
      of={shipments}
      filter={{
        chips: shipments.data && (
          <CountChips
            all={t('All')}
            kinds={[kind('inTransit'), kind('arrived')]}
            hasMore={shipments.hasMore}
            value={state}
            onChange={setState}
            style={styles.chips}
          />
        ),
        chosen: state,
        rows: state && shipments.data?.filter((shipment) => stateOf(shipment) === state),
      }}
      placeholder={t('Search by N°, container...')}
      searched={({ number, bookingno, containerno, geoname }) => [number, bookingno, containerno, geoname]}
      renderCard={(shipment) => (
        <ShipmentCard shipment={shipment} onPress={() => navigation.navigate('ShippingDetail', { id: shipment.id })} />
      )}
      empty={<Empty glyph="container" title={t('No shipment.')} />}
    />
  );
}

const styles = StyleSheet.create({ chips: { paddingHorizontal: 12, paddingVertical: 10, gap: 8 } });
