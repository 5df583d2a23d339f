import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useKeyName } from '@/core/state/current';
import { Icon } from '@/core/theme/icon';
import {
  createWaypointGroup,
  deleteWaypoint,
  deleteWaypointGroup,
  getWaypointGroups,
  moveWaypointToGroup,
  renameWaypointGroup,
  type Waypoint,
} from '@/fleet/api/waypoints';
import { ListRow, Look, nameOf, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { ItemGroupsPage } from '../item_groups/item_groups_page';
import type { ItemCalls } from '../item_groups/use_item_groups';
import { WAYPOINT_ACCENT } from '../kit';
import { WaypointEditor } from './waypoint_editor';

const CALLS: ItemCalls<Waypoint> = {
  list: async () => (await getWaypointGroups()).map(({ id, name, waypoints }) => ({ id, name, items: waypoints })),
  remove: deleteWaypoint,
  ruleType: 2,
  move: moveWaypointToGroup,
  createGroup: createWaypointGroup,
  renameGroup: renameWaypointGroup,
  removeGroup: deleteWaypointGroup,
  refresh: 'refreshWaypoints',
  nameTaken: 'This name already exists',
  groupFull: 'This group contains waypoints. Move them before deleting.',
};

const FAVOURITE = screenFav('Waypoints', { label: 'Edit WayPoints', glyph: 'edit_poi', color: '#6f42c1' });
const LOOK = { accent: WAYPOINT_ACCENT };

/** The account's named points of interest. */
export function WaypointsScreen() {
  const t = useT();
  return (
    <Look value={LOOK}>
      <ItemGroupsPage
        key={useKeyName('waypoints')}
        title={t('WayPoints')}
        favourite={FAVOURITE}
        glyph="new_seo"
        none={t('No waypoint')}
        calls={CALLS}
        renderItem={(point) => <PointRow point={point} />}
        renderEditor={(editing) => <WaypointEditor editing={editing} />}
      />
    </Look>
  );
}

function PointRow({ point }: { point: Waypoint }) {
  const t = useT();
  const { quiet } = useTones();
  const { latitude, longitude, priv, showmap } = point;
  return (
    <ListRow
      title={nameOf(point)}
      subtitle={`${latitude.toFixed(5)}, ${longitude.toFixed(5)}`}
      glyph="new_seo"
      right={
        <View style={styles.marks}>
          {priv === 1 && (
            <View accessible accessibilityRole="image" accessibilityLabel={t('Private')}>
              <Icon glyph="polygon1" size={15} color={quiet} />
            </View>
          )}
          {showmap === 1 && (
            <View accessible accessibilityRole="image" accessibilityLabel={t('Visible on map')}>
              <Icon glyph="upload2" size={15} color={quiet} />
            </View>
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ marks: { flexDirection: 'row', gap: 8 } });
