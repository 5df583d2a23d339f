/*
 * Builds the pages behind the sheet's tabs, each from the one vehicle record it is given. They
 * keep no state: shared helpers turn the raw fields into texts or readings, and InfoRow or
 * InputTile draws these. Optional data that is missing mostly drops its row instead of leaving an
 * empty one.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TEXT_SIZES, useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { FLEET_COLORS } from '../../kit';
import { DriverPhone } from '../../shared/driver_phone';
import { FormattedLoc } from '../../shared/formatted_loc';
import { InputTile } from '../../shared/input_tile';
import {
  coordinatesText,
  distanceText,
  fuelReading,
  inputsOf,
  odometerText,
  speedText,
  temperatureReading,
  voltageReading,
  type Reading,
} from '../../shared/readings';
import { useTimeAgo } from '../../shared/time_ago';
import { InfoRow } from './info_row';

interface TabProps {
  vehicle: VehicleRecord;
}

/**
 * `styles` is read when a page is drawn, not when this is defined, so the style sheet can stand at
 * the end of the file.
 */
const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={styles.page}>{children}</ScrollView>
);

/**
 * An empty `loc` gives way to `adr`, as `||` passes over empty texts. The satellite row is tested
 * against undefined, so a count of 0 is still shown, and 0 to 3 take the colour of a bad reading.
 */
export function PositionTab({ vehicle }: TabProps) {
  const { colors } = useTones();
  // A vehicle without a speed counts as stopped: `spe` becomes 0, and only a speed above 2 reads
  // as moving.
  const { loc, adr, dir = 0, sdt, dt, dtrun, spe = 0, pw } = vehicle;
  const updated = useTimeAgo(dt);
  // Called even when `dtrun` is missing and the row is left out, since hooks must run in the same
  // order in each drawing.
  const inMode = useTimeAgo(dtrun);
  return (
    <Page>
      <InfoRow icon="location" value={<FormattedLoc text={loc || adr} color={colors} />} />
      <InfoRow icon="directions" label="Direction" value={`${dir}°`} />
      <InfoRow icon="clock" label="Last Update" value={`${sdt || '---'} (${updated})`} />
      {dtrun ? <InfoRow icon="stopwatch" label={spe > 2 ? 'Moving since' : 'Stopped since'} value={inMode} /> : null}
      <InfoRow icon="geotargeting" label="Coordinates" value={coordinatesText(vehicle)} isFixedWidth />
      {pw?.satView !== undefined && (
        <InfoRow
          icon="satellite2"
          label="Satellites"
          value={pw.satView}
          accent={pw.satView < 4 ? FLEET_COLORS.badReading : undefined}
        />
      )}
    </Page>
  );
}

/**
 * A distance of 0 keeps its row, but a top speed or alert count of 0 is left out. With `maxsp` 80
 * the speed is followed by "(max: 80)" in English. The alert test is `alm > 0` and not `alm`
 * alone, because a bare 0 would be drawn as text outside a Text, which React Native doesn't allow.
 */
export function VehicleTab({ vehicle }: TabProps) {
  const t = useT();
  const { spe, maxsp = 0, odo, alm = 0, event, pw } = vehicle;
  return (
    <Page>
      <InfoRow
        icon="speedometer"
        label="Speed"
        value={`${speedText(spe)} km/h`}
        extra={maxsp > 0 ? `(${t('max')}: ${maxsp})` : undefined}
      />
      {pw?.dist !== undefined && <InfoRow icon="travel_plan" label="Distance today" value={distanceText(pw.dist)} />}
      <InfoRow icon="meter" label="Odometer" value={odometerText(odo)} />
      <ReadingRow icon="fuelpump" label="Fuel value" reading={fuelReading(pw)} />
      <ReadingRow icon="battery" label="Battery" reading={voltageReading(pw)} />
      <ReadingRow icon="thermometer5" label="Engine temperature" reading={temperatureReading(pw)} />
      {alm > 0 && <InfoRow icon="warning" label="Alerts" value={alm} accent={FLEET_COLORS.badReading} />}
      {event ? <InfoRow icon="flash" label="Last event" value={event} /> : null}
    </Page>
  );
}

/**
 * Takes the reading as its helper returns it, so the caller needs no test of its own: undefined
 * means no row. `isBad` is turned into the accent here, which colours icon and value together.
 */
function ReadingRow({ icon, label, reading }: { icon: GlyphName; label: TextKey; reading?: Reading }) {
  if (!reading) return null;
  const { value, extra, isBad } = reading;
  return (
    <InfoRow
      icon={icon}
      label={label}
      value={value}
      extra={extra}
      accent={isBad ? FLEET_COLORS.badReading : undefined}
    />
  );
}

/**
 * An empty name counts as no driver. The phone then stays hidden even if the record has one.
 */
export function DriverTab({ vehicle: { drv, phone } }: TabProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  return (
    <Page>
      <View style={styles.driver}>
        <View style={[styles.avatar, { backgroundColor: drv ? colors.primaryLight : colors.surfaceSecondary }]}>
          <Icon name="accountavatarmanmalepeople" size={30} color={drv ? tint : quiet} />
        </View>
        <View style={styles.driverTexts}>
          <Text style={drv ? [styles.name, { color: colors.text }] : { color: quiet }}>
            {drv || t('No driver assigned')}
          </Text>
          {drv && phone ? <DriverPhone phone={phone} /> : null}
        </View>
      </View>
    </Page>
  );
}

/**
 * Puts two numbered inputs after those that `inputsOf` finds. They are on only when the value is
 * exactly 1, so a vehicle without `pw` shows both as off. The label is also the list key and must
 * therefore be unique among all tiles.
 */
export function InputsTab({ vehicle }: TabProps) {
  const inputs: ReturnType<typeof inputsOf> = [
    ...inputsOf(vehicle),
    { label: 'Input 1', icon: 'login', isOn: vehicle.pw?.in1 === 1 },
    { label: 'Input 2', icon: 'login', isOn: vehicle.pw?.in2 === 1 },
  ];
  return (
    <Page>
      <View style={styles.tiles}>
        {inputs.map((input) => (
          <InputTile key={input.label} {...input} width="47%" />
        ))}
      </View>
    </Page>
  );
}

/**
 * Tiles of 47% stand two in a row: 300 points of free width give 141 + 6 + 141 = 288, and a third
 * tile wraps.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: 12, paddingVertical: 6 },
  driver: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 6 },
  avatar: { width: 60, height: 60, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  driverTexts: { flex: 1 },
  name: { fontSize: TEXT_SIZES.title, fontWeight: 'bold' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
