/*
 * Shows one vehicle of the fleet as a card with its name, account, connection and tracker. It
 * holds no state: everything comes from the device passed in, and a press is left to the caller.
 * Texts that are missing are replaced by a dash or left out with their line.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CameraMark, parseTagCamera } from '@/fleet/shared/vehicle_tag';
import { Fact, Pill, RecordCard, TONES } from '@/kit';

import type { FleetDevice } from '../api/trackers/fleet';
import { DEV_COLORS, DEV_GLYPHS } from '../kit';

export function DeviceCard({ device, onPress }: { device: FleetDevice; onPress: () => void }) {
  const t = useT();
  const { id, tag, cmpname, linked, actived, is_clone, gprsid, dev_type, dev_model, smsno, packageid } = device;
  // The sign and the connection pills share this colour, so a disabled vehicle that is still
  // connected keeps its green sign.
  const color = linked ? TONES.green : TONES.gray;
  // With `linked` true and `actived` false, the card shows "Disabled" and an extra "Online" pill
  // among the marks. With both false it shows "Disabled" alone. The last line appears if there is
  // a SIM number or a package, and the package gets a pill only if it has a name.
  return (
    <RecordCard
      title={parseTagCamera(tag).label || `#${id}`}
      subtitle={cmpname || '—'}
      sign={{ glyph: DEV_GLYPHS.vehicle, color }}
      pill={{ title: t(linked ? 'Online' : 'Offline'), color }}
      marks={
        <>
          <CameraMark tag={tag} />
          {/* "Disabled" takes the place of the connection, which such a tracker may still have. */}
          {linked && !actived && (
            <View>
              <Pill title={t('Online')} color={color} />
            </View>
          )}
          {is_clone && (
            <View>
              <Pill title={t('Clone')} color={TONES.amber} />
            </View>
          )}
        </>
      }
      off={!actived}
      onPress={onPress}
    >
      <View style={styles.line}>
        <Fact glyph={DEV_GLYPHS.serial} label="Serial" text={gprsid || '—'} bold />
        <Fact text={[dev_type, dev_model].filter(Boolean).join(' ')} />
      </View>
      {smsno || packageid ? (
        <View style={styles.line}>
          <Fact text={smsno} />
          {packageid ? <Pill title={packageid} color={DEV_COLORS.profile} /> : null}
        </View>
      ) : null}
    </RecordCard>
  );
}

/**
 * `flexWrap` lets the second text move below the first where a long serial and model don't fit
 * side by side.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 6 },
});
