/*
 * Lists the trips as a row of cards, each with a switch that hides its trip and a body that moves
 * the map to it. The caller holds the hidden trips as a set of positions, and each switch answers
 * with a whole new set through `onHide`. A trip's position in `trips` is also its key and the
 * source of its number and color, so the order must be the one the map layers use.
 */
import type { ReactNode } from 'react';
import { FlatList, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import type { TripRow } from '@/fleet/api/history';
import { STATE_COLORS } from '@/fleet/shared/colors';
import { Fact, Text, TONES } from '@/kit';

import { clockOf, formatDistance, formatMinutes } from '../../shared/format';
import { LocText } from '../loc_text';
import { tripColor } from '../trace';

/** Light in both themes. */
const CARD = '#f9fafb';

interface TripsTabProps {
  trips: readonly TripRow[];
  /** Of the panel. */
  width: number;
  /**
   * Positions in `trips`, not ids. Empty means that all show.
   */
  hiddenTrips: ReadonlySet<number>;
  /**
   * Gets the full set that replaces the old one, not the change.
   */
  onHide: (hidden: ReadonlySet<number>) => void;
  /** Moves the map to a trip. */
  onShow: (position: number) => void;
}

/**
 * Without trips only a short text appears, and no "All" switch that would have nothing to act on.
 */
export function TripsTab({ trips, width, hiddenTrips, onHide, onShow }: TripsTabProps) {
  const t = useT();
  if (!trips.length)
    return (
      <Text tone="quiet" style={styles.empty}>
        {t('No trip this day')}
      </Text>
    );

  // Judged by size alone, so a position left over from another list of trips would keep "All"
  // switched off.
  const allShown = hiddenTrips.size === 0;
  const toggle = (position: number) => {
    // Copied because the set belongs to the caller, and because React and the list notice a change
    // only by a new object.
    const hidden = new Set(hiddenTrips);
    // `delete` tells whether the position was there, so one call both tests and removes. From {1,
    // 3}, position 3 leads to {1} and position 0 to {0, 1, 3}.
    if (!hidden.delete(position)) hidden.add(position);
    onHide(hidden);
  };
  // `extraData` is needed because `trips` stays the same object when a trip is hidden, and the
  // list would not draw its cards again. "All" hides every trip only when none is hidden: three
  // trips give {0, 1, 2}. With some hidden it counts as off, and a press shows them all. A card
  // takes 65% of the panel, 260 of 400, which leaves part of the next one in view.
  return (
    <FlatList
      horizontal
      data={trips}
      extraData={hiddenTrips}
      keyExtractor={(_, position) => String(position)}
      style={styles.line}
      contentContainerStyle={styles.list}
      initialNumToRender={4}
      ListHeaderComponentStyle={styles.header}
      ListHeaderComponent={
        <Toggle
          label={t('All')}
          color={TONES.green}
          isOn={allShown}
          onPress={() => onHide(new Set(allShown ? trips.keys() : []))}
        >
          <Text variant="caption" weight="semibold" tone="quiet" style={styles.all}>
            {t('All')}
          </Text>
        </Toggle>
      }
      renderItem={({ item, index }) => (
        <TripCard
          trip={item}
          position={index}
          width={width * 0.65}
          isShown={!hiddenTrips.has(index)}
          onToggle={() => toggle(index)}
          onPress={() => onShow(index)}
        />
      )}
    />
  );
}

interface TripCardProps {
  trip: TripRow;
  position: number;
  width: number;
  isShown: boolean;
  onToggle: () => void;
  onPress: () => void;
}

/**
 * The switch lies beside the pressable body and not inside it, so that using it does not also move
 * the map. It comes after the body in order to be drawn on top. The stopped time and the alarms
 * are left out when they are 0.
 */
function TripCard({ trip, position, width, isShown, onToggle, onPress }: TripCardProps) {
  const t = useT();
  return (
    <View style={[styles.card, { width }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Trip')} ${position + 1}, ${clockOf(trip.startDate)} — ${clockOf(trip.stopDate)}`}
        onPress={onPress}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <View style={styles.figures}>
          <Text variant="small" weight="bold" style={styles.distance}>
            {formatDistance(trip.dist)}
          </Text>
          <Fact small surface={CARD} glyph="play3" color={STATE_COLORS.moving} text={formatMinutes(trip.elapRun)} />
          {trip.elapStp > 0 && (
            <Fact small surface={CARD} glyph="pause2" color={STATE_COLORS.stopped} text={formatMinutes(trip.elapStp)} />
          )}
          <Fact small surface={CARD} glyph="speedometer" text={trip.maxSpeed.toFixed(0)} />
          {trip.alarms.length > 0 && (
            <Fact small surface={CARD} glyph="warning" color={STATE_COLORS.alarm} text={String(trip.alarms.length)} />
          )}
        </View>
        <Stage icon="play3" color={STATE_COLORS.moving} moment={trip.startDate} place={trip.startLoc} />
        <Stage icon="pause2" color={STATE_COLORS.stopped} moment={trip.stopDate} place={trip.stopLoc} />
      </Pressable>
      <View style={styles.toggle}>
        <Toggle
          label={`${t('Trip')} ${position + 1}`}
          number={position + 1}
          color={tripColor(position)}
          isOn={isShown}
          onPress={onToggle}
        />
      </View>
    </View>
  );
}

/**
 * The colors are fixed and not taken from the theme because the card is light in both. `text` is
 * left out, so the place is black.
 */
function Stage({ icon, color, moment, place }: { icon: GlyphName; color: string; moment: string; place: string }) {
  return (
    <View style={styles.stage}>
      <Icon name={icon} size={11} color={color} />
      <Text variant="caption" weight="bold" style={styles.clock}>
        {clockOf(moment)}
      </Text>
      <View style={styles.place}>
        <LocText raw={place} color={{ textTertiary: '#6b7280', primary: '#1d5df1' }} />
      </View>
    </View>
  );
}

interface ToggleProps {
  label: string;
  /**
   * Left out by "All", whose knob stays empty.
   */
  number?: number;
  color: string;
  isOn: boolean;
  onPress: () => void;
  /** Below it. */
  children?: ReactNode;
}

/** A small switch whose knob can carry a number. */
function Toggle({ label, number, color, isOn, onPress, children }: ToggleProps) {
  // The children are inside the pressable, so a press on the caption works the switch too. `label`
  // is what a screen reader says, as the number alone would not tell what is switched.
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={isOn}
      onPress={onPress}
      style={styles.reach}
    >
      <View style={[styles.switch, { backgroundColor: isOn ? color : TONES.gray }]}>
        <View style={[styles.knob, isOn && styles.knobOn]}>
          <Text allowFontScaling={false} variant="micro" weight="bold" style={styles.number}>
            {number}
          </Text>
        </View>
      </View>
      {children}
    </Pressable>
  );
}

/**
 * The touch area of 44 is larger than the switch of 34 by 20. Placed 3 from the top, its middle is
 * at 25, the same as the first row of figures with its padding of 10 and height of 30. The switch
 * ends at 42 from the left, hence the margin of 46 before the figures. The knob of 16 and a
 * padding of 2 on both sides fill the height of 20.
 */
const styles = StyleSheet.create({
  empty: { padding: 24, textAlign: 'center' },
  // No taller than its cards, where the panel is.
  line: { flexGrow: 0 },
  list: { paddingVertical: 10, paddingRight: 12, gap: 10 },
  header: { justifyContent: 'center', paddingLeft: 6 },
  all: { marginTop: 6 },
  card: { borderRadius: 12, borderWidth: 1, borderColor: '#e5e7eb', backgroundColor: CARD },
  body: { paddingVertical: 10, paddingRight: 10, gap: 8 },
  pressed: { opacity: 0.6 },
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 6,
    minHeight: 30,
    marginLeft: 46,
  },
  distance: { color: '#000' },
  stage: { flexDirection: 'row', alignItems: 'center', gap: 6, marginLeft: 12 },
  clock: { color: '#000', fontVariant: ['tabular-nums'] },
  place: { flex: 1, minWidth: 0 },
  toggle: { position: 'absolute', top: 3, left: 3 },
  reach: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  switch: { width: 34, height: 20, borderRadius: 10, padding: 2 },
  knob: {
    width: 16,
    height: 16,
    borderRadius: 8,
    backgroundColor: TONES.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  knobOn: { alignSelf: 'flex-end' },
  number: { color: '#111827' },
});
