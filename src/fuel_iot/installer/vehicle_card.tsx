import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, CardText, fmtDateTime, Pill, Pills, RecordCard, UI_GLYPHS, useTones } from '@/kit';

import type { InstallerVehicle } from '../api/installer';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { optionOf } from '../shared/vehicle_choice';

interface VehicleCardProps {
  vehicle: InstallerVehicle;
  onConfigure: () => void;
  onRecord: () => void;
}

const joined = (...parts: string[]) => parts.filter(Boolean).join(' · ');

/** A vehicle as its installer sees it: what it has, and what is left to do. */
export function VehicleCard({ vehicle, onConfigure, onRecord }: VehicleCardProps) {
  const t = useT();
  const { colors } = useTones();
  const { vindex, tag, etat, imei, dev_type, install_ref, installed_by, installed_at } = vehicle;
  return (
    <RecordCard
      title={optionOf(vindex, tag).name}
      subtitle={joined(imei, dev_type) || '—'}
      pill={etat ? { title: etat, color: installed_at ? IOT_COLORS.good : IOT_COLORS.warning } : undefined}
      foot={
        <View style={[styles.foot, { borderTopColor: colors.divider }]}>
          <Button
            title={t('Configure')}
            variant="secondary"
            size="sm"
            icon={<Icon glyph={IOT_GLYPHS.setting} size={14} color={colors.text} />}
            onPress={onConfigure}
            style={styles.button}
          />
          <Button
            title={t(installed_at ? 'Update' : 'Record')}
            size="sm"
            icon={<Icon glyph={UI_GLYPHS.check} size={14} color={colors.primaryText} />}
            onPress={onRecord}
            style={styles.button}
          />
        </View>
      }
    >
      <Fittings vehicle={vehicle} />
      {installed_at ? (
        <CardText lines={2}>{joined(install_ref, installed_by, fmtDateTime(installed_at))}</CardText>
      ) : null}
    </RecordCard>
  );
}

function Fittings({ vehicle }: { vehicle: InstallerVehicle }) {
  const t = useT();
  const { configured, tank_volume, points_calibration, fuel_meter } = vehicle;
  return (
    <Pills>
      {configured === 1 ? (
        <Pill title={t('Configured')} color={IOT_COLORS.blue} />
      ) : (
        <Pill title={t('Not configured')} color={IOT_COLORS.off} />
      )}
      {tank_volume > 0 && <Pill title={`${tank_volume} L`} color={IOT_COLORS.fuel} />}
      {points_calibration > 0 && <Pill title={`${points_calibration} ${t('points')}`} color={IOT_COLORS.violet} />}
      {fuel_meter === 1 && <Pill title={t('Fuel meter')} color={IOT_COLORS.good} />}
    </Pills>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', gap: 10, padding: 10, borderTopWidth: StyleSheet.hairlineWidth },
  button: { flex: 1 },
});
