/*
 * Searches vehicles and addresses from one field. Vehicles are matched at once in the fleet held
 * by the provider, while addresses come from a server through `usePlaces`, which waits for a rest
 * in the typing. A pressed row or a submitted text hands its find to the owner and then closes the
 * panel. As the fleet may still be loading, an empty vehicle list is not taken for a final answer
 * until `hasMore` is false.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { ActivityIndicator, Keyboard, Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { searchPlaces, type PlaceHit } from '@/core/taxi/taxi_api';
import { Icon } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { OldNotice, SearchField, Text, TEXT_SIZES, useTones } from '@/kit';
import type { Coordinate } from '@/platform/map/types';

import type { VehicleRecord } from '../../api/vehicles';
import { FormattedLoc } from '../../shared/formatted_loc';
import { isPlace } from '../../shared/place';
import { positionOf } from '../../shared/vehicle_position';
import { useVehicles } from '../../shared/vehicle_provider';
import { isOffline } from '../../shared/vehicle_status';
import { VehicleTagComponent } from '../../shared/vehicle_tag';
import { Floating } from './floating';
import { findVehicles } from './map_search';

/**
 * `near` should stay the same function between drawings: the search effect depends on it, and a
 * new one starts the wait and the request again.
 */
interface SearchPanelProps {
  /** Places near there come first. */
  near: () => Coordinate;
  onVehicle: (vehicle: VehicleRecord) => void;
  onPlace: (place: Coordinate) => void;
  onClose: () => void;
}

/** Finds vehicles of the whole fleet by name or driver, and addresses. */
export function SearchPanel({ near, onVehicle, onPlace, onClose }: SearchPanelProps) {
  const t = useT();
  const { allVehicles, hasMore, failed, refresh } = useVehicles();
  const [typed, setTyped] = useState('');
  const { places, busy } = usePlaces(typed.trim(), near);
  // Uses the text untrimmed, since blanks count in the match, whereas addresses are searched with
  // the trimmed one.
  const vehicles = typed.length >= 2 ? findVehicles(allVehicles, typed) : [];
  const mayBeMissing = hasMore && !vehicles.length;

  const done = () => {
    Keyboard.dismiss();
    onClose();
  };
  const submit = () => {
    if (!typed.trim()) return;
    // Submitting works from a single character, although the list opens only at two.
    const [first] = findVehicles(allVehicles, typed, 1);
    // The vehicle may be in the part of the fleet that has not arrived, so nothing is reported as
    // not found yet.
    if (!first && hasMore) return;
    // A vehicle without a position cannot be shown on the map, and gets the same message as no
    // match.
    if (!first || !positionOf(first)) {
      return Alert.alert(t('Vehicle not found'), fill(t('No vehicle matches "{0}"'), typed));
    }
    onVehicle(first);
    done();
  };

  // The results end in one of four ways: a spinner while addresses or vehicles are on their way, a
  // retry when loading the fleet failed, nothing when there are finds, and else "No result". With
  // `handled`, the first tap reaches a row even while the keyboard is open.
  return (
    <>
      <Floating style={styles.clipped}>
        <SearchField
          value={typed}
          onChange={setTyped}
          onSubmit={submit}
          placeholder={t('Search a vehicle...')}
          autoFocus
        />
      </Floating>
      {typed.length >= 2 && (
        <Floating style={[styles.clipped, styles.results]}>
          <ScrollView keyboardShouldPersistTaps="handled">
            {vehicles.length > 0 && <Heading>{t('Vehicles')}</Heading>}
            {vehicles.map((vehicle) => (
              <VehicleRow
                key={vehicle.vindex}
                vehicle={vehicle}
                onPress={() => {
                  onVehicle(vehicle);
                  done();
                }}
              />
            ))}
            {places.length > 0 && <Heading>{t('Addresses')}</Heading>}
            {places.map((place, position) => (
              <PlaceRow
                key={position}
                place={place}
                onPress={() => {
                  // NaN rather than 0 for a missing number, because 0, 0 is a real place on the
                  // map.
                  const { lat: latitude = NaN, lng: longitude = NaN } = place;
                  // A hit without a usable place leaves the panel open.
                  if (!isPlace({ latitude, longitude })) return;
                  onPlace({ latitude, longitude });
                  done();
                }}
              />
            ))}
            {busy || (mayBeMissing && !failed) ? (
              <ActivityIndicator aria-label={t('Loading')} style={styles.busy} />
            ) : mayBeMissing ? (
              <OldNotice failed={failed} onRetry={() => void refresh()} />
            ) : vehicles.length || places.length ? null : (
              <NoResult />
            )}
          </ScrollView>
        </Floating>
      )}
    </>
  );
}

/**
 * Milliseconds without a change of the text.
 */
const QUIET_FOR = 350;

/** The search itself goes out once the typing rests; an answer to an earlier text is dropped. */
function usePlaces(query: string, near: () => Coordinate) {
  // The query is kept with its answer, so that `busy` follows from comparing the two and needs no
  // state of its own.
  const [found, setFound] = useState<{ query: string; places: PlaceHit[] }>();
  const isWanted = query.length >= 3;
  useEffect(() => {
    if (!isWanted) return;
    let isCurrent = true;
    // Clearing the timer cannot stop a request that has already gone out, so its late answer is
    // ignored here.
    const show = (places: PlaceHit[]) => isCurrent && setFound({ query, places });
    const timer = setTimeout(() => {
      // Asked when the search goes out, so that it fits where the map is by then. A failed search
      // counts as an empty answer, which also ends the spinner.
      const { latitude, longitude } = near();
      searchPlaces(query, { lat: latitude, lng: longitude, radius: 50_000 }, 8).then(show, () => show([]));
    }, QUIET_FOR);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [isWanted, query, near]);
  // From "dou" to "doua" the places of "dou" stay in the list, with `busy` true, until the new
  // answer is in. Below three characters there are none.
  return { places: (isWanted && found?.places) || [], busy: isWanted && found?.query !== query };
}

function Heading({ children }: { children: ReactNode }) {
  return (
    <Text accessibilityRole="header" variant="note" weight="bold" tone="quiet" style={styles.heading}>
      {children}
    </Text>
  );
}

function NoResult() {
  const t = useT();
  return (
    <Text variant="small" tone="quiet" style={styles.none}>
      {t('No result')}
    </Text>
  );
}

function VehicleRow({ vehicle, onPress }: { vehicle: VehicleRecord; onPress: () => void }) {
  const t = useT();
  const colors = useColors();
  const { quiet, tint, ink } = useTones();
  const { tag, loc, spe = 0 } = vehicle;
  // Offline is tested first, so that an old speed is not shown as a current one.
  const [state, color] = isOffline(vehicle)
    ? [t('Offline'), quiet]
    : spe > 0
      ? [`${spe.toFixed(0)} km/h`, ink(colors.online)]
      : [t('Stopped'), tint];
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.row}>
      <View style={styles.words}>
        <VehicleTagComponent tag={tag} cameraIconSize={11} style={[styles.name, { color: colors.text }]} />
        <FormattedLoc text={loc || t('Unknown position')} color={colors} numberOfLines={1} style={styles.small} />
      </View>
      <Text variant="caption" weight="bold" color={color}>
        {state}
      </Text>
    </Pressable>
  );
}

function PlaceRow({ place, onPress }: { place: PlaceHit; onPress: () => void }) {
  const colors = useColors();
  const { quiet } = useTones();
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.row}>
      <Icon name="search" size={14} color={quiet} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {place.name}
        </Text>
        {place.address ? (
          <FormattedLoc text={place.address} color={colors} numberOfLines={1} style={styles.small} />
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * The cards clip their content, or the rows would cover the rounded corners.
 */
const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  results: { maxHeight: 280, marginTop: 2 },
  heading: { paddingHorizontal: 14, paddingTop: 10, paddingBottom: 2, letterSpacing: 0.6, textTransform: 'uppercase' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 50,
    paddingHorizontal: 14,
    paddingVertical: 6,
  },
  words: { flex: 1, minWidth: 0, gap: 1 },
  name: { fontSize: TEXT_SIZES.body, fontWeight: '700' },
  small: { fontSize: TEXT_SIZES.caption },
  busy: { marginVertical: 12 },
  none: { padding: 16, textAlign: 'center' },
});
