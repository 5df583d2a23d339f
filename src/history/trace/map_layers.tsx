/*
 * Draws what the map shows of a trace: the lines of the trips, their ends, the alarms, the part
 * already played and the marker that moves. A trip is known by its position in the array, and that
 * one number picks its path, its color, the number on its badge and its entry in `hiddenTrips`.
 * The alarm layer knows nothing of hidden trips and draws the alarms it is given. The two player
 * layers read the player's stores themselves, while the others depend on their props alone.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import type { TripAlarm, TripRow } from '@/fleet/api/history';
import { parseLoc } from '@/fleet/shared/formatted_loc';
import { placeOf } from '@/fleet/shared/place';
import { getSpeedColor } from '@/fleet/shared/speed_color';
import { readable } from '@/kit/look/ink';
import { Text } from '@/kit/look/text';
import { Marker, Polyline } from '@/platform/map';

import { traceAlarmType } from './alarm_types';
import type { TracePlayer } from './player';
import { tripColor, type Trace } from './trace';

/** From bottom to top. */
const ORDER = { trips: 1, played: 2, ends: 3, alarms: 4, player: 5 };
/**
 * The middle of the bottom edge, as fractions of the marker's width and height.
 */
const BOTTOM = { x: 0.5, y: 1 };

/**
 * A hidden path becomes null in its place and is not filtered out first, so positions keep their
 * meaning: with trip 0 hidden, trip 1 still has key 1 and `tripColor(1)`. A path of fewer than two
 * points makes no line.
 */
export function TripLines({ paths, hiddenTrips }: Pick<Trace, 'paths'> & { hiddenTrips: ReadonlySet<number> }) {
  return paths.map((path, position) =>
    hiddenTrips.has(position) || path.length < 2 ? null : (
      <Polyline key={position} coordinates={path} color={tripColor(position)} width={3} zIndex={ORDER.trips} />
    ),
  );
}

/**
 * Needs the same `hiddenTrips` as the lines, or ends would stand on the map without their trip.
 */
export function TripMarkers({ trips, hiddenTrips }: Pick<Trace, 'trips'> & { hiddenTrips: ReadonlySet<number> }) {
  return trips.map((trip, position) =>
    hiddenTrips.has(position) ? null : <TripEnds key={position} trip={trip} position={position} />,
  );
}

/**
 * Only the first trip gets a start marker, so hiding trip 0 takes "Depart" away too. An end for
 * which `placeOf` gives nothing is left out by itself.
 */
function TripEnds({ trip, position }: { trip: TripRow; position: number }) {
  const start = position === 0 && placeOf({ lat: trip.startLat, lng: trip.startLng });
  const stop = placeOf({ lat: trip.stopLat, lng: trip.stopLng });
  const color = tripColor(position);
  return (
    <>
      {start && (
        <Marker
          coordinate={start}
          pinColor={TONES.green}
          zIndex={ORDER.ends}
          title="Depart"
          description={trip.startLoc || undefined}
        />
      )}
      {stop && (
        <Marker coordinate={stop} anchor={BOTTOM} zIndex={ORDER.ends} look={color}>
          <View style={[styles.stop, { backgroundColor: readable(color, TONES.white) }]}>
            <Text allowFontScaling={false} variant="tiny" weight="bold" tone="white">
              {position + 1}
            </Text>
          </View>
        </Marker>
      )}
    </>
  );
}

/**
 * The position is part of the key because two alarms can share both time and type. An alarm
 * without a place gets no marker, and an empty date is dropped from the label together with its
 * comma.
 */
export function AlarmMarkers({ alarms }: { alarms: readonly TripAlarm[] }) {
  return alarms.map((alarm, position) => {
    const place = placeOf(alarm);
    const { label, icon, color } = traceAlarmType(alarm.typ);
    return place ? (
      <Marker
        key={`${position} ${alarm.dat} ${alarm.typ}`}
        coordinate={place}
        zIndex={ORDER.alarms}
        look={color}
        accessibilityLabel={[label, alarm.dat].filter(Boolean).join(', ')}
        callout={<AlarmCallout alarm={alarm} />}
      >
        <View style={styles.alarm}>
          <Icon name={icon} size={16} color={color} style={styles.alarmIcon} />
        </View>
      </Marker>
    ) : null;
  });
}

/**
 * The card is white, so the alarm's color goes through `readable` against white before it is used
 * for text. The distance is dropped here: "[120m] Rue Centrale [=] Zone Nord" reads "Rue Centrale
 * (Zone Nord)".
 */
function AlarmCallout({ alarm }: { alarm: TripAlarm }) {
  const { label, color } = traceAlarmType(alarm.typ);
  const { location, zone } = parseLoc(alarm.loc);
  return (
    <View style={styles.callout}>
      <Text variant="small" weight="bold" color={readable(color, TONES.white)}>
        {label}
      </Text>
      <Text variant="caption" style={styles.calloutText}>
        {zone ? `${location} (${zone})` : location}
      </Text>
      <Text variant="caption" style={styles.calloutText}>
        {alarm.dat || '---'}
      </Text>
      <Text variant="caption" style={styles.calloutText}>
        {alarm.spe.toFixed(0)} km/h
      </Text>
    </View>
  );
}

/** The way up to the player's point. */
export function PlayedPath({ trace, player }: { trace: Trace; player: TracePlayer }) {
  const index = useStore(player.index);
  // `reached` gives for each point how much of the track lies behind it; no entry counts as 0. The
  // whole track is passed on every step and only `shown` changes, and below two coordinates there
  // is no line to draw.
  const shown = index > 0 ? (trace.reached[index] ?? 0) : 0;
  return shown > 1 ? (
    <Polyline coordinates={trace.track} shown={shown} color="#000000" width={5} zIndex={ORDER.played} />
  ) : null;
}

export function MovingMarker({ points, player }: Pick<Trace, 'points'> & { player: TracePlayer }) {
  // Undefined when there are no points or the index lies past the last one; the marker is then
  // left out. Both `useStore` calls have to stay above that early return, as hooks must run on
  // every render.
  const point = points[useStore(player.index)];
  const isPlaying = useStore(player.playing);
  const place = point && placeOf(point);
  if (!place) return null;
  // The arrow's tip points up at 0 degrees and turns clockwise, so a `dir` of 90 points right; the
  // view box is centered on 0,0, so it turns about its own middle. Color and heading are joined in
  // `look`, which therefore changes whenever the drawing does.
  const color = getSpeedColor(point.spe, point.lim, 1);
  return (
    <Marker
      coordinate={place}
      flat
      anchor={{ x: 0.5, y: 0.55 }}
      zIndex={ORDER.player}
      look={`${color} ${point.dir}`}
      live={isPlaying}
    >
      <View style={styles.player}>
        <Svg width={16} height={16} viewBox="-8 -8 16 16" style={{ transform: [{ rotate: `${point.dir}deg` }] }}>
          <Path d="M0 -6L5 6H-5Z" fill={color} />
        </Svg>
        <View style={[styles.dot, { backgroundColor: color }]} />
      </View>
    </Marker>
  );
}

/**
 * The alarm box leaves 4 around its icon of 16, enough for the shadow of radius 3. The callout's
 * gray is fixed because its background does not follow the theme.
 */
const styles = StyleSheet.create({
  stop: {
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    borderColor: TONES.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  alarm: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
  // Without a light edge the yellow ones are lost on the map.
  alarmIcon: { textShadowColor: TONES.white, textShadowOffset: { width: 0, height: 0 }, textShadowRadius: 3 },
  callout: { minWidth: 140, maxWidth: 240, padding: 10, gap: 2, borderRadius: 8, backgroundColor: TONES.white },
  calloutText: { color: '#374151' },
  player: { alignItems: 'center' },
  dot: { width: 14, height: 14, borderRadius: 7, borderWidth: 2, borderColor: TONES.white },
});
