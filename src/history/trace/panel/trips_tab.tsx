import type { ReactNode } from 'react';
import { FlatList, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import type { TripRow } from '@/fleet/api/history';
import { Text, TONES } from '@/kit';

import { clockOf, formatDistance, formatMinutes } from '../../shared/format';
import { LocText } from '../loc_text';
import { tripColor } from '../trace';

const OFF = TONES.gray;

interface TripsTabProps {
  trips: readonly TripRow[];
  /** Of the panel. */
  width: number;
  hiddenTrips: ReadonlySet<number>;
  onHide: (hidden: ReadonlySet<number>) => void;
  /** Moves the map to a trip. */
  onShow: (position: number) => void;
}

export function TripsTab({ trips, width, hiddenTrips, onHide, onShow }: TripsTabProps) {
  const t = useT();
  if (!trips.length)
    return (
      <Text tone="quiet" style={styles.empty}>
        {t('No trip this day')}
      </Text>
    );

  const allShown = hiddenTrips.size === 0;
  const toggle = (position: number) => {
    const hidden = new Set(hiddenTrips);
    if (!hidden.delete(position)) hidden.add(position);
    onHide(hidden);
  };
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
          <Figure icon="play3" color={TONES.deepGreen} text={formatMinutes(trip.elapRun)} />
          {trip.elapStp > 0 && <Figure icon="pause2" color="#2563eb" text={formatMinutes(trip.elapStp)} />}
          <Figure icon="speedometer" color="#6b7280" text={trip.maxSpeed.toFixed(0)} />
          {trip.alarms.length > 0 && <Figure icon="warning" color={TONES.darkRed} text={String(trip.alarms.length)} />}
        </View>
        <Stage icon="play3" color={TONES.green} moment={trip.startDate} place={trip.startLoc} />
        <Stage icon="pause2" color={TONES.blue} moment={trip.stopDate} place={trip.stopLoc} />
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

function Figure({ icon, color, text }: { icon: GlyphName; color: string; text: string }) {
  return (
    <View style={styles.figure}>
      <Icon name={icon} size={10} color={color} />
      <Text variant="note" weight="semibold" color={color}>
        {text}
      </Text>
    </View>
  );
}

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
  number?: number;
  color: string;
  isOn: boolean;
  onPress: () => void;
  /** Below it. */
  children?: ReactNode;
}

/** A small switch whose knob can carry a number. */
function Toggle({ label, number, color, isOn, onPress, children }: ToggleProps) {
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={isOn}
      onPress={onPress}
      style={styles.reach}
    >
      <View style={[styles.switch, { backgroundColor: isOn ? color : OFF }]}>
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

const styles = StyleSheet.create({
  empty: { padding: 24, textAlign: 'center' },
  // No taller than its cards, where the panel is.
  line: { flexGrow: 0 },
  list: { paddingVertical: 10, paddingRight: 12, gap: 10 },
  header: { justifyContent: 'center', paddingLeft: 6 },
  all: { marginTop: 6 },
  card: { borderRadius: 12, borderWidth: 1, borderColor: '#e5e7eb', backgroundColor: '#f9fafb' },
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
  figure: { flexDirection: 'row', alignItems: 'center', gap: 2 },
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
