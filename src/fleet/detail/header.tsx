/*
 * Heads a vehicle's page with a back button, the status indicator, the tag over a line of type and
 * status, and shortcuts to the commands and the parameters. It holds no state: what it shows comes
 * from the record passed in, so a newer record changes the tag and the status together.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { IconButton, Text, TEXT_SIZES, UI_GLYPHS, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { VehicleStatusIndicator } from '../shared/status_indicator';
import { statusWord } from '../shared/vehicle_status';
import { VehicleTagComponent } from '../shared/vehicle_tag';

/**
 * The index comes beside the record because navigation uses it on its own: the parameters page is
 * opened with the index alone, the commands page with index and tag.
 */
interface HeaderProps {
  vindex: number;
  vehicle: VehicleRecord;
  onBack: () => void;
}

/**
 * A missing or empty type shows as "---", so the line under the tag never begins with a blank.
 */
export function Header({ vindex, vehicle, onBack }: HeaderProps) {
  const t = useT();
  const { colors, tint } = useTones();
  return (
    <View style={[styles.header, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
      <VehicleStatusIndicator vehicle={vehicle} />
      <View style={styles.names}>
        <VehicleTagComponent tag={vehicle.tag} numberOfLines={2} style={styles.name} color={colors.text} />
        <Text numberOfLines={2} variant="caption" tone="quiet">
          {`${vehicle.typ || '---'} — ${t(statusWord(vehicle))}`}
        </Text>
      </View>
      <IconButton
        glyph="flash"
        label="Commands"
        color={tint}
        onPress={() => navigate('VehicleCommands', { vindex, tag: vehicle.tag })}
      />
      <IconButton
        glyph="cog"
        label="Vehicle parameters"
        color={tint}
        onPress={() => navigate('VehicleEdit', { vindex })}
      />
    </View>
  );
}

/**
 * The names take the width that the indicator and buttons leave; a minWidth of 0 lets a long tag
 * wrap or be cut instead of pushing the buttons out.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 4,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  names: { flex: 1, minWidth: 0, gap: 2, paddingLeft: 10 },
  name: { fontSize: TEXT_SIZES.heading, fontWeight: 'bold' },
});
