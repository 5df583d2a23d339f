import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { Backdrop, Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { TONES } from '@/core/theme/tones';
import type { TripRow } from '@/fleet/api/history';
import { STATE_COLORS } from '@/fleet/shared/colors';
import { VehicleTagComponent } from '@/fleet/shared/vehicle_tag';
import { Text } from '@/kit/look/text';

import { HISTORY_COLORS } from '../../kit';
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
            <View style={[styles.dot, { backgroundColor: trips.length ? TONES.green : TONES.gray }]} />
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
                color={STATE_COLORS.moving}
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
              <Text variant="small" weight="bold" tone="white">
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
  icon: GlyphName;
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
        <Text variant="small" weight="semibold" tone="white">
          {clockOf(moment)} — {moment.slice(0, 10)}
        </Text>
        <LocText raw={place} color={{ text: '#d1d5db', textTertiary: QUIET, primary: '#60a5fa' }} />
      </View>
      <Text variant="small" weight="bold" color={color}>
        {formatMinutes(minutes)}
      </Text>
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
          color={HISTORY_COLORS.distance}
          value={formatDistance(distance).replace('km', ' km')}
          label="DISTANCE"
        />
        <Tile icon="fuelpump" color={TONES.amber} value={fuel > 0 ? `${fuel.toFixed(1)}L` : '---'} label="CARBURANT" />
        <Tile icon="warning" color={TONES.red} value={alarms} label="ALERTES" />
        <Tile icon="location" color={TONES.orange} value={fixes} label="POINTS GPS" />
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
          ...(engineHours > 0 ? [{ value: `${engineHours.toFixed(1)}h`, label: 'MOTEUR' as const }] : []),
        ]}
      />
    </>
  );
}

/** What only some periods have. */
function Sections({ totals }: { totals: TraceTotals }) {
  const { distance, fuel, drivers } = totals;
  const events = [
    { count: totals.impacts, label: 'Impact' as const, color: TONES.red },
    { count: totals.brakings, label: 'Freinage' as const, color: TONES.orange },
    { count: totals.accelerations, label: 'Accel.' as const, color: TONES.amber },
    { count: totals.cornerings, label: 'Virage' as const, color: TONES.violet },
    { count: totals.idlings, label: 'Ralenti' as const, color: '#6b7280' },
  ].filter(({ count }) => count > 0);
  const areas = [
    { speed: totals.topInTown, over: totals.speedingsInTown, label: 'MAX AGGLO' as const },
    { speed: totals.topOutOfTown, over: totals.speedingsOutOfTown, label: 'MAX H.AGGLO' as const },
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
              value: `${speed.toFixed(0)}km/h`,
              label,
              warning: over > 0 ? `${over} exces` : undefined,
            }))}
          />
        </Section>
      )}
      {drivers.length > 0 && (
        <Section title={drivers.length > 1 ? 'CONDUCTEURS' : 'CONDUCTEUR'}>
          {drivers.map((name) => (
            <View key={name} style={styles.driver}>
              <Icon name="user" size={13} color={QUIET} />
              <Text variant="small" tone="white" style={styles.name}>
                {name}
              </Text>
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
      <Text accessibilityRole="header" variant="note" weight="bold" style={styles.sectionTitle}>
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
  tag: { flex: 1, color: TONES.white, fontSize: TEXT_SIZES.title, fontWeight: 'bold' },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  content: { paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  end: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  where: { flex: 1, minWidth: 0 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  scores: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  section: { gap: 8 },
  sectionTitle: { color: QUIET, letterSpacing: 0.6 },
  driver: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  pill: {
    alignSelf: 'center',
    borderRadius: 999,
    backgroundColor: TONES.deepGreen,
    paddingHorizontal: 16,
    paddingVertical: 6,
  },
});
