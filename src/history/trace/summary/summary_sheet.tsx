import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { Backdrop, Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import type { TripRow } from '@/fleet/api/history';
import { VehicleTagComponent } from '@/fleet/shared/vehicle_tag';

import { clockOf, formatDistance, formatMinutes } from '../../shared/format';
import { LocText } from '../loc_text';
import type { TraceTotals } from '../panel/kpi_bar';
import { CARD, Figures, QUIET, SummaryScore, Tile } from './summary_parts';

interface SummarySheetProps {
  tag: string;
  trips: readonly TripRow[];
  totals: TraceTotals;
  onClose: () => void;
}

/** The whole period in figures, on a card that is dark in both themes. */
export function SummarySheet({ tag, trips, totals, onClose }: SummarySheetProps) {
  const t = useT();
  const [first, last] = [trips[0], trips.at(-1)];
  return (
    <Overlay onClose={onClose}>
      <View style={styles.backdrop}>
        <Backdrop onPress={onClose} />
        <View style={styles.card}>
          <View style={styles.header}>
            <View style={[styles.dot, { backgroundColor: trips.length ? '#22c55e' : '#9ca3af' }]} />
            <VehicleTagComponent tag={tag} style={styles.tag} />
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={t('Close')}
              onPress={onClose}
              style={styles.close}
            >
              <Icon name="cross" size={16} color={QUIET} />
            </Pressable>
          </View>
          <ScrollView contentContainerStyle={styles.content}>
            {first && (
              <End
                icon="play3"
                color="#22c55e"
                moment={first.startDate}
                place={first.startLoc}
                minutes={totals.moving}
              />
            )}
            {last && (
              <End icon="pause2" color="#60a5fa" moment={last.stopDate} place={last.stopLoc} minutes={totals.stopped} />
            )}
            <Figuring totals={totals} />
            <Sections totals={totals} />
            <View style={styles.pill}>
              <Text style={styles.pillText}>
                {trips.length} Trajet{trips.length > 1 ? 's' : ''} ✓
              </Text>
            </View>
          </ScrollView>
        </View>
      </View>
    </Overlay>
  );
}

interface EndProps {
  icon: string;
  color: string;
  moment: string;
  place: string;
  minutes: number;
}

function End({ icon, color, moment, place, minutes }: EndProps) {
  return (
    <View style={styles.end}>
      <Icon name={icon} size={16} color={color} />
      <View style={styles.where}>
        <Text style={styles.moment}>
          {clockOf(moment)} — {moment.slice(0, 10)}
        </Text>
        <LocText raw={place} color={{ text: '#d1d5db', textTertiary: QUIET, primary: '#60a5fa' }} />
      </View>
      <Text style={[styles.minutes, { color }]}>{formatMinutes(minutes)}</Text>
    </View>
  );
}

function Figuring({ totals }: { totals: TraceTotals }) {
  const { distance, fuel, alarms, fixes, engineHours } = totals;
  return (
    <>
      <View style={styles.tiles}>
        <Tile
          icon="travel_plan"
          color="#3b82f6"
          value={formatDistance(distance).replace('km', ' km')}
          label="DISTANCE"
        />
        <Tile icon="fuelpump" color="#f59e0b" value={fuel > 0 ? `${fuel.toFixed(1)}L` : '---'} label="CARBURANT" />
        <Tile icon="warning" color="#ef4444" value={alarms} label="ALERTES" />
        <Tile icon="location" color="#f97316" value={fixes} label="POINTS GPS" />
      </View>
      <Figures
        items={[
          { value: `${totals.topSpeed.toFixed(0)}km/h`, label: 'MAX' },
          { value: `${totals.averageSpeed.toFixed(0)}km/h`, label: 'MOY' },
          { value: totals.overspeeds, label: 'EXCES' },
        ]}
      />
      <Figures
        items={[
          { value: `${odometer(totals.firstOdometer)}km`, label: 'ODO DEBUT' },
          { value: `${odometer(totals.lastOdometer)}km`, label: 'ODO FIN' },
          ...(engineHours > 0 ? [{ value: `${engineHours.toFixed(1)}h`, label: 'MOTEUR' }] : []),
        ]}
      />
    </>
  );
}

/** What only some periods have. */
function Sections({ totals }: { totals: TraceTotals }) {
  const { distance, fuel, drivers } = totals;
  const events = [
    { count: totals.impacts, label: 'Impact', color: '#ef4444' },
    { count: totals.brakings, label: 'Freinage', color: '#f97316' },
    { count: totals.accelerations, label: 'Accel.', color: '#f59e0b' },
    { count: totals.cornerings, label: 'Virage', color: '#8b5cf6' },
    { count: totals.idlings, label: 'Ralenti', color: '#6b7280' },
  ].filter(({ count }) => count > 0);
  const areas = [
    { speed: totals.topInTown, over: totals.speedingsInTown, label: 'MAX AGGLO' },
    { speed: totals.topOutOfTown, over: totals.speedingsOutOfTown, label: 'MAX H.AGGLO' },
  ].filter(({ speed }) => speed > 0);
  return (
    <>
      {events.length > 0 && (
        <Section title="CONDUITE">
          <View style={styles.scores}>
            {events.map((event) => (
              <SummaryScore key={event.label} {...event} />
            ))}
          </View>
        </Section>
      )}
      {areas.length > 0 && (
        <Section title="ZONES">
          <Figures
            items={areas.map(({ speed, over, label }) => ({
              ...{ value: `${speed.toFixed(0)}km/h`, label, warning: over > 0 ? `${over} exces` : undefined },
            }))}
          />
        </Section>
      )}
      {drivers.length > 0 && (
        <Section title={drivers.length > 1 ? 'CONDUCTEURS' : 'CONDUCTEUR'}>
          {drivers.map((name) => (
            <View key={name} style={styles.driver}>
              <Icon name="user" size={13} color={QUIET} />
              <Text style={styles.name}>{name}</Text>
            </View>
          ))}
        </Section>
      )}
      {distance > 0 && fuel > 0 && (
        <Section title="CONSOMMATION">
          <Figures
            items={[
              { value: `${((fuel / distance) * 100).toFixed(1)} L/100`, label: 'MOYENNE' },
              { value: `${fuel.toFixed(1)} L`, label: 'TOTAL' },
            ]}
          />
        </Section>
      )}
    </>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <Text accessibilityRole="header" style={styles.sectionTitle}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const odometer = (km: number) => (km > 0 ? km.toFixed(0) : '---');

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.5)' },
  card: { width: '90%', maxWidth: 480, maxHeight: '80%', borderRadius: 20, overflow: 'hidden', backgroundColor: CARD },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 16, paddingRight: 4, paddingTop: 4 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  tag: { flex: 1, color: '#fff', fontSize: 16, fontWeight: 'bold' },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  content: { paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  end: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  where: { flex: 1, minWidth: 0 },
  moment: { color: '#fff', fontSize: 13, fontWeight: '600' },
  minutes: { fontSize: 13, fontWeight: 'bold' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  scores: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  section: { gap: 8 },
  sectionTitle: { color: QUIET, fontSize: 11, fontWeight: 'bold', letterSpacing: 0.6 },
  driver: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, color: '#fff', fontSize: 13 },
  pill: {
    alignSelf: 'center',
    borderRadius: 999,
    backgroundColor: '#15803d',
    paddingHorizontal: 16,
    paddingVertical: 6,
  },
  pillText: { color: '#fff', fontSize: 13, fontWeight: 'bold' },
});
