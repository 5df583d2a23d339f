/*
 * Turns the place of a vehicle into a form for a new waypoint and stores it. The vehicle is read
 * once, on the first render, to fill in the address, the coordinates and a proposed name; from
 * then on the fields belong to the user. Saving turns the texts into numbers, refuses incomplete
 * input before anything is sent, and goes through `useWrite` and a record maker, which can create
 * the waypoint or update one that is already there.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { recordMaker } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import {
  Button,
  FormField,
  FormSwitch,
  NumberField,
  numberText,
  Pill,
  readNumber,
  Sheet,
  Text,
  TEXT_SIZES,
  TONES,
  useTones,
} from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { createWaypoint, getWaypointGroups, updateWaypoint, type WaypointGroup } from '../api/waypoints';
import { FormattedLoc, parseLoc } from '../shared/formatted_loc';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { followedColor, placeOf } from './news';

/**
 * Flattens the groups into a single list for the record maker. A failed request rejects here too,
 * rather than passing for an empty list.
 */
const listWaypoints = async () => (await getWaypointGroups()).flatMap(({ waypoints }) => waypoints);
/** The server gives a new one the usual picture. */
const PLAIN = { icon: '', ix: 0, iy: 0, custom: 0, country: '' };

/**
 * The same limits go to the field and to the check on saving, so the two cannot drift apart.
 */
const LATITUDES = { min: -90, max: 90, required: true };
const LONGITUDES = { min: -180, max: 180, required: true };

interface WaypointFormProps {
  /** As it stood when the form was opened: the waypoint stays there while the vehicle drives on. */
  vehicle?: VehicleRecord;
  /**
   * Also the proposed name when the address yields none.
   */
  tag: string;
  /** For information. */
  groups: readonly WaypointGroup[];
  onClose: () => void;
}

/** Keeps the place where the followed vehicle is. */
export function WaypointForm({ vehicle, tag, groups, onClose }: WaypointFormProps) {
  const t = useT();
  const { colors, ink } = useTones();
  // State without a setter: the initializer runs once and later props are ignored. Otherwise the
  // address shown would move on with the vehicle while the coordinates stayed behind. Without
  // `loc` or `adr` the address is empty, and its block is left out.
  const [{ address, place, color }] = useState(() => ({
    address: vehicle?.loc || vehicle?.adr || '',
    place: vehicle && placeOf(vehicle),
    color: followedColor(vehicle),
  }));
  // Only a proposal; the tag steps in when the address gives neither a location nor a zone.
  const [name, setName] = useState(() => nameOfPlace(address) ?? tag);
  // Held as text, so that a half-typed number such as "4," survives until saving.
  const [latitude, setLatitude] = useState(numberText(place?.latitude));
  const [longitude, setLongitude] = useState(numberText(place?.longitude));
  const [isPrivate, setPrivate] = useState(false);
  const [isShown, setShown] = useState(true);
  const { write, busy: saving } = useWrite();
  // One maker lasts as long as the form, through every render and each new press on save.
  const [make] = useState(() => recordMaker(listWaypoints));

  const saveWaypoint = () => {
    const lat = readNumber(latitude, LATITUDES).value;
    const lng = readNumber(longitude, LONGITUDES).value;
    // Compared with undefined because 0 is a valid coordinate, on the equator or the prime
    // meridian. "4,05" becomes 4.05, whereas "91" as a latitude gives undefined and ends in the
    // alert. A name of blanks counts as none.
    if (!name.trim() || lat === undefined || lng === undefined) {
      Alert.alert(t('Error'), t('Name and coordinates are required'));
      return;
    }
    // The switches become 0 or 1.
    const point = {
      name: name.trim(),
      latitude: lat,
      longitude: lng,
      priv: Number(isPrivate),
      showmap: Number(isShown),
    };
    // The request to create also carries the coordinates under the short names `lat` and `lng`;
    // the update does without them.
    const create = () => createWaypoint({ ...point, lat, lng });
    // The update gets the `id` of an existing record. `PLAIN` is spread first, so it only fills in
    // what `point` lacks. No answer does not prove that nothing was stored, hence the text
    // `MAY_EXIST`.
    write(() => make(point, create, ({ id }) => updateWaypoint({ ...PLAIN, ...point, id })), {
      about: point.name,
      unreachable: MAY_EXIST,
      done: () => Alert.alert(t('Waypoint'), t('Waypoint saved successfully')),
      back: onClose,
    });
  };

  // `held` and `loading` both follow `saving`, so sheet and button know of a write under way.
  return (
    <Sheet
      visible
      held={saving}
      about={name.trim()}
      onClose={onClose}
      title={t('New waypoint')}
      footer={
        <Button
          title={t('Save waypoint')}
          icon={<Icon name="mplus" size={16} color={TONES.white} />}
          accent={TONES.green}
          loading={saving}
          onPress={saveWaypoint}
          block
        />
      }
    >
      {groups.length > 0 && (
        <View style={styles.groups}>
          {groups.map((group) => (
            <Pill key={group.id} title={`${group.name} (${group.count})`} color={TONES.blue} glyph="trips_maps" />
          ))}
        </View>
      )}
      <FormField
        label="Name"
        value={name}
        onChange={setName}
        placeholder={t('Waypoint name')}
        autoCapitalize="sentences"
      />
      {address ? (
        <View style={styles.address}>
          <Text variant="note" weight="bold" tone="quiet" style={styles.caption}>
            {t('Location')}
          </Text>
          <FormattedLoc text={address} color={colors} />
        </View>
      ) : null}
      <View style={styles.coordinates}>
        <View style={styles.half}>
          <NumberField label="Latitude" value={latitude} onChange={setLatitude} placeholder="0.000000" {...LATITUDES} />
        </View>
        <View style={styles.half}>
          <NumberField
            label="Longitude"
            value={longitude}
            onChange={setLongitude}
            placeholder="0.000000"
            {...LONGITUDES}
          />
        </View>
      </View>
      <View>
        <FormSwitch label="Private" value={isPrivate} onChange={setPrivate} accent={TONES.blue} />
        <FormSwitch label="Visible on map" value={isShown} onChange={setShown} accent={TONES.green} />
      </View>
      <View style={[styles.vehicle, { backgroundColor: colors.surfaceSecondary }]}>
        <Icon name="road-truck" size={16} color={ink(color)} />
        <VehicleTagComponent tag={tag} style={styles.tag} color={colors.text} />
      </View>
    </Sheet>
  );
}

/** Without the distance and the zone that the server writes into an address; some hold nothing but the zone. */
function nameOfPlace(address: string) {
  const { location, zone } = parseLoc(address);
  // "---" marks an address without a location. With a zone "Depot" the name becomes "Depot";
  // without a zone the caller falls back to the tag.
  return location === '---' ? zone : location;
}

const styles = StyleSheet.create({
  groups: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  address: { gap: 4 },
  caption: { textTransform: 'uppercase' },
  coordinates: { flexDirection: 'row', gap: 10 },
  half: { flex: 1, minWidth: 0 },
  vehicle: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 40,
    paddingHorizontal: 12,
    borderRadius: 8,
  },
  tag: { fontSize: TEXT_SIZES.small, fontWeight: 'bold' },
});
