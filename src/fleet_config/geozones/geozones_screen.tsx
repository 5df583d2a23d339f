/*
 * Shows the account's geozones by plugging their API calls, row and editor into ItemGroupsPage,
 * which does the listing, folding, moving and deleting. Pressing a zone opens GeozoneEditor over
 * the page. Adding takes another way: it leaves for the GeozoneCreate screen, and the list is read
 * again when this screen regains focus.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { Icon } from '@/core/theme/icon';
import {
  createGeozoneGroup,
  deleteGeozone,
  deleteGeozoneGroup,
  getGeozoneGroups,
  moveGeozoneToGroup,
  renameGeozoneGroup,
  type Geozone,
} from '@/fleet/api/geozones';
import { zoneColor } from '@/fleet/shared/geozone_shape';
import { geozoneTypeLabel } from '@/fleet/shared/geozone_types';
import { placeAt } from '@/fleet/shared/place';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { ListRow, nameOf, Text, TONES, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { ItemGroupsPage } from '../item_groups/item_groups_page';
import type { ItemCalls } from '../item_groups/use_item_groups';
import { GeozoneEditor } from './geozone_editor';

/**
 * Ties the shared page to geozones. The ruleType must be the number that security rules use for
 * geozones, or the question before a deletion would look for the wrong rules.
 */
const CALLS: ItemCalls<Geozone> = {
  // The shared page knows only items, so the zones of each group are renamed to that.
  list: async () => (await getGeozoneGroups()).map(({ id, name, zones }) => ({ id, name, items: zones })),
  remove: deleteGeozone,
  ruleType: 1,
  move: moveGeozoneToGroup,
  createGroup: createGeozoneGroup,
  renameGroup: renameGeozoneGroup,
  removeGroup: deleteGeozoneGroup,
  refresh: 'refreshGeozones',
  nameTaken: 'This group name already exists',
  groupFull: 'This group contains zones. Move them before deleting.',
};

const FAVOURITE = screenFav('Geozones', {
  label: 'Edit Geozones',
  glyph: 'browsercommunicationconnectiondevelopmentearth',
  color: '#17a2b8',
});

/** The account's geozones; their shapes are drawn on a screen of its own. */
export function GeozonesScreen({ navigation }: ScreenProps<'Geozones'>) {
  const t = useT();
  const { allVehiclesRef } = useVehicles('allVehiclesRef');
  /** The map opens near one of the vehicles: zones are seldom drawn elsewhere. */
  const draw = () => {
    // Vehicles for which placeAt finds no place drop out through the empty array, and the first of
    // the others is taken. The ref is read at the press, so the positions are those of that
    // moment.
    const [place] = allVehiclesRef.current.flatMap(({ lt, lg }) => placeAt(lt, lg) ?? []);
    // With no vehicle placed, the screen opens without parameters, which its route allows.
    navigation.navigate('GeozoneCreate', place && { center: { lat: place.latitude, lng: place.longitude } });
  };
  return (
    <ItemGroupsPage
      key={useKeyName('geozones')}
      title={t('Geozones')}
      favourite={FAVOURITE}
      glyph="draw_zone"
      none={t('No geozone')}
      calls={CALLS}
      renderItem={(zone) => <ZoneRow zone={zone} />}
      renderEditor={(editing) => editing.row && <GeozoneEditor zone={editing.row} editing={editing} />}
      onAdd={draw}
    />
  );
}

/**
 * The speed badge appears only above 0, since 0 means no limit. The comparison yields false rather
 * than 0, and a bare 0 outside a Text would break the row in React Native.
 */
function ZoneRow({ zone }: { zone: Geozone }) {
  const t = useT();
  const { colors, ink } = useTones();
  const limit = ink(TONES.red);
  return (
    <ListRow
      title={nameOf(zone)}
      subtitle={t(geozoneTypeLabel(zone.type))}
      left={<View style={[styles.dot, { backgroundColor: zoneColor(zone.color), borderColor: colors.border }]} />}
      right={
        zone.max_speed > 0 && (
          <View style={styles.limit}>
            <Icon glyph="speedometer" size={14} color={limit} />
            <Text variant="caption" weight="semibold" color={limit}>{`${zone.max_speed} km/h`}</Text>
          </View>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  dot: { width: 18, height: 18, borderRadius: 9, borderWidth: 1 },
  limit: { flexDirection: 'row', alignItems: 'center', gap: 5 },
});
