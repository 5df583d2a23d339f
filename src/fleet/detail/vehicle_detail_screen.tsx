/*
 * Shows one vehicle live: its name and status on top, then a notice about old data, the map,
 * speed, position, driver, readings, inputs and alerts, with the actions in the footer. The index
 * from the route goes to the tracking hook; until that gives a record, the one from the list
 * stands in, and with neither the screen tells whether it is loading, has failed or found nothing.
 * The chosen record is handed to each part, so that they all show the same moment. The parts pick
 * out their own fields and fill in for absent ones.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { Empty, Failed, IconButton, Loading, Screen, Text, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { FLEET_COLORS } from '../kit';
import { OLD_AFTER, useTracking, type Tracked } from '../live/tracking';
import { DriverPhone } from '../shared/driver_phone';
import { InputTile } from '../shared/input_tile';
import {
  coordinatesText,
  distanceText,
  fuelReading,
  inputsOf,
  odometerText,
  speedText,
  temperatureReading,
  voltageReading,
} from '../shared/readings';
import { getSpeedColor } from '../shared/speed_color';
import { SpeedLimit } from '../shared/speed_limit';
import { StaleNotice } from '../shared/stale_notice';
import { VehicleStatusIndicator } from '../shared/status_indicator';
import { useTimeAgo } from '../shared/time_ago';
import { positionOf } from '../shared/vehicle_position';
import { useListedVehicle } from '../shared/vehicle_provider';
import { statusWord } from '../shared/vehicle_status';
import { VehicleTitle } from '../shared/vehicle_title';
import { ActionBar } from './action_bar';
import { MiniMap } from './mini_map';
import { KPI, Row, Section } from './parts';

/** Everything about one vehicle, as it is now. */
export function VehicleDetailScreen({ route, navigation }: ScreenProps<'VehicleDetail'>) {
  const { vindex } = route.params;
  const { tint } = useTones();
  // This hook and the next run at each render, also when no vehicle is found, so they must stay
  // above the early return.
  const tracked = useTracking(vindex);
  // What the user has just seen in the list stands here until the vehicle itself is read.
  const listed = useListedVehicle(tracked.vehicle ? undefined : vindex);
  // The tracked record wins. The list's record also serves while the server is unreachable, so the
  // user keeps seeing the vehicle instead of the failure screen. It is refused when missing is
  // 'unknown': a record left in the list must not keep such a vehicle on screen.
  const vehicle = tracked.vehicle ?? (tracked.missing === 'unknown' ? undefined : listed);
  if (!vehicle) return <NoVehicle {...tracked} />;
  const { tag } = vehicle;
  // Without a place the map is left out. Its fields are spread into the map as props, and the map
  // is keyed by the index, so that another vehicle gets a new map and none of the state of the one
  // before.
  const place = positionOf(vehicle);
  return (
    <Screen
      title={<VehicleTitle tag={tag} variant="heading" lines={2} />}
      subtitle={<KindAndStatus vehicle={vehicle} />}
      sign={<VehicleStatusIndicator vehicle={vehicle} />}
      onBack={() => navigation.goBack()}
      actions={
        <>
          <IconButton
            glyph="flash"
            label="Commands"
            color={tint}
            onPress={() => navigate('VehicleCommands', { vindex, tag })}
          />
          <IconButton
            glyph="cog"
            label="Vehicle parameters"
            color={tint}
            onPress={() => navigate('VehicleEdit', { vindex })}
          />
        </>
      }
      footer={<ActionBar vindex={vindex} vehicle={vehicle} />}
      style={styles.content}
    >
      <StaleNotice readAt={tracked.readAt ?? 0} oldAfter={OLD_AFTER} kept={[vehicle]} failed={tracked.failed} />
      {place && <MiniMap key={vindex} vehicle={vehicle} {...place} />}
      <SpeedBand vehicle={vehicle} />
      <Position vehicle={vehicle} />
      <Driver vehicle={vehicle} />
      <Energy vehicle={vehicle} />
      <Inputs vehicle={vehicle} />
      <Alerts vehicle={vehicle} />
    </Screen>
  );
}

/**
 * Tells apart three cases by missing: 'unreachable' offers a retry through reload, another set
 * value says that there is no such vehicle, and undefined means that reading goes on.
 * 'unreachable' must be tested first, since it is truthy too and would otherwise end in the second
 * case.
 */
function NoVehicle({ missing, failed, reload }: Pick<Tracked, 'missing' | 'failed' | 'reload'>) {
  const t = useT();
  return (
    <Screen title={t('Vehicle')}>
      {missing === 'unreachable' ? (
        <Failed text={t('Cannot contact server.')} failed={failed} onRetry={reload} />
      ) : missing ? (
        <Empty title="Vehicule introuvable" />
      ) : (
        <Loading text="Chargement..." />
      )}
    </Screen>
  );
}

interface PartProps {
  vehicle: VehicleRecord;
}

/**
 * An empty or absent typ shows as '---'. The immobilization line needs both x_immo and pw.ou1 to
 * be exactly 1: x_immo 1 with ou1 0, or with no pw at all, shows nothing.
 */
function KindAndStatus({ vehicle }: PartProps) {
  const t = useT();
  return (
    <>
      <Text numberOfLines={2} variant="caption" tone="quiet">
        {`${vehicle.typ || '---'} — ${t(statusWord(vehicle))}`}
      </Text>
      {/* Who has stopped the engine looks here whether it worked. */}
      {vehicle.x_immo === 1 && vehicle.pw?.ou1 === 1 && (
        <Text variant="caption" weight="bold" tone="error">
          {t('Immobilization active')}
        </Text>
      )}
    </>
  );
}

function SpeedBand({ vehicle }: PartProps) {
  const { colors, ink } = useTones();
  // The defaults replace only undefined; a speed of -1 goes on to speedText and getSpeedColor as
  // it is. A limit of 0, given or filled in, hides the limit sign but still takes part in choosing
  // the colour. Since pw can be absent, distanceText may be called with undefined.
  const { spe = 0, maxsp = 0, cnx, odo, pw } = vehicle;
  // The distances take the free width. The speed grows with the system's font size by 1.2 at most,
  // so that the giant figure leaves them room.
  return (
    <View style={[styles.band, { backgroundColor: colors.surface }]}>
      <View style={styles.figures}>
        <KPI icon="travel_plan" label="Today distance" value={distanceText(pw?.dist)} />
        <KPI icon="meter" label="Odometer" value={odometerText(odo)} />
      </View>
      {maxsp > 0 && <SpeedLimit limit={maxsp} size={44} />}
      <View style={styles.speed}>
        <Text
          maxFontSizeMultiplier={1.2}
          weight="bold"
          color={ink(getSpeedColor(spe, maxsp, cnx))}
          style={styles.figure}
        >
          {speedText(spe)}
        </Text>
        <Text variant="caption" tone="quiet">
          km/h
        </Text>
      </View>
    </View>
  );
}

function Position({ vehicle }: PartProps) {
  const { colors } = useTones();
  // The address is the first non-empty one of loc and adr. An absent dir reads as 0°.
  const { loc, adr, zone, dir = 0, sdt, dt } = vehicle;
  // Worked out from dt, while the time in front of it is sdt as it came: the two parts of that row
  // rest on separate fields.
  const elapsed = useTimeAgo(dt);
  // The zone is chosen with a ternary, not with &&, so that an empty string doesn't become a bare
  // child of the section's View.
  return (
    <Section icon="location" title="Position">
      <Row label="Address" value={loc || adr || '---'} />
      {zone ? <Row label="Zone" value={zone} accent={colors.primary} /> : null}
      <Row label="Direction" value={`${dir}°`} />
      <Row label="Last Update" value={`${sdt || '---'} (${elapsed})`} />
      <Row label="Coordinates" value={coordinatesText(vehicle)} isFixedWidth />
    </Section>
  );
}

/**
 * The phone stands under the name, so without drv only the "no driver" text appears, even if the
 * record holds a phone.
 */
function Driver({ vehicle: { drv, phone } }: PartProps) {
  const t = useT();
  const { colors, tint } = useTones();
  return (
    <Section icon="user" title="Driver">
      {drv ? (
        <View style={styles.driver}>
          <View style={[styles.avatar, { backgroundColor: colors.primaryLight }]}>
            <Icon name="user" size={20} color={tint} />
          </View>
          <View style={styles.driverTexts}>
            <Text variant="large" weight="semibold">
              {drv}
            </Text>
            {phone ? <DriverPhone phone={phone} /> : null}
          </View>
        </View>
      ) : (
        <Text tone="quiet">{t('No driver assigned')}</Text>
      )}
    </Section>
  );
}

function Energy({ vehicle: { pw } }: PartProps) {
  // A reading can be missing; its row is then left out, while the section keeps its title even
  // with no rows. The const assertion keeps the labels as literals, which Row needs for its text
  // keys.
  const readings = [
    { label: 'Fuel', reading: fuelReading(pw) },
    { label: 'Battery', reading: voltageReading(pw) },
    { label: 'Engine temp.', reading: temperatureReading(pw) },
  ] as const;
  // Empty parts are dropped before joining: value "A" with extra "B" gives "A B", and without
  // extra just "A", with no space at the end. A bad reading is coloured; any other passes no
  // accent and keeps the text colour.
  return (
    <Section icon="fuelpump" title="Energy">
      {readings.map(
        ({ label, reading }) =>
          reading && (
            <Row
              key={label}
              label={label}
              value={[reading.value, reading.extra].filter(Boolean).join(' ')}
              accent={reading.isBad ? FLEET_COLORS.badReading : undefined}
            />
          ),
      )}
    </Section>
  );
}

function Inputs({ vehicle }: PartProps) {
  // Three words in large letters have no room beside each other.
  const width = useWindowDimensions().fontScale > 1.15 ? '48%' : '31%';
  // At 31% three tiles fit in a row: 3 × 31 = 93, which leaves 7% for two gaps of 6. At 48% there
  // are two, with 4% for one gap. The label serves as key, so the labels of one vehicle must
  // differ.
  return (
    <Section icon="power-plug" title="Inputs / Outputs">
      <View style={styles.tiles}>
        {inputsOf(vehicle).map((input) => (
          <InputTile key={input.label} {...input} width={width} />
        ))}
      </View>
    </Section>
  );
}

function Alerts({ vehicle: { alm = 0, event } }: PartProps) {
  // Written as a negation so that a value that is not a number hides the section too; alm <= 0
  // would be false for it and let it through.
  if (!(alm > 0)) return null;
  // The last event appears only along with active alerts; an event on a record whose alm is 0
  // isn't shown.
  return (
    <Section icon="warning" title="Alerts" accent={FLEET_COLORS.badReading}>
      <Row label="Active alerts" value={alm} accent={FLEET_COLORS.badReading} />
      {event ? <Row label="Last event" value={event} /> : null}
    </Section>
  );
}

/**
 * The speed column's least width keeps a short figure such as 0 from narrowing it, and digits of
 * equal width keep the figure steady as it changes. The avatar's radius is half its side, which
 * makes it a circle.
 */
const styles = StyleSheet.create({
  content: { gap: 10, padding: 10 },
  band: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderRadius: 12 },
  figures: { flex: 1, gap: 8 },
  speed: { minWidth: 62, alignItems: 'center' },
  figure: { fontSize: TEXT_SIZES.giant, lineHeight: 42, fontVariant: ['tabular-nums'] },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  driver: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  avatar: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  driverTexts: { flex: 1 },
});
