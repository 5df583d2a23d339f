import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { cameraParams, LOW_VOLTAGE } from '../shared/readings';

const CAN = { glyph: 'mfms', color: '#ff01c0' } as const;
const CAMERA = '#F20001';

interface VehicleBadgesProps {
  vehicle: VehicleRecord;
  /** In place of the colours of a vehicle that is out of reach. */
  grey?: string;
}

/** What there is to know about a vehicle at a glance; the lively ones lead to more. */
export function VehicleBadges({ vehicle, grey }: VehicleBadgesProps) {
  const { quiet, ink } = useTones();
  const { vindex, tag, odo = 0, alm = 0, maxsp = 0, spe = 0, medias = 0, medias_today: today = 0, pw = {} } = vehicle;
  const plain = grey ?? quiet;
  const green = ink(TONES.green);
  const red = ink(TONES.red);
  const isFlat = pw.vbatt !== undefined && pw.vbatt < LOW_VOLTAGE;
  return (
    <View style={styles.badges}>
      {pw.dist !== undefined && pw.dist > 0 && (
        <Way label="Trace" tint={TONES.green} onPress={() => navigate('TracePlayback', { vindex, tag })}>
          <Value icon="travel_plan" color={grey ?? green} isBold text={`${Math.round(pw.dist)} km`} />
        </Way>
      )}
      {odo > 0 && <Fact label="Odometer" icon="meter" color={plain} text={Math.round(odo)} />}
      {pw.fuel !== undefined && pw.fuel > 0 && (
        <Fact
          label="Fuel"
          icon="fuelpump"
          color={plain}
          text={`${pw.fuel}${pw.unit || 'L'}${pw.level === undefined ? '' : ` ${pw.level}%`}`}
        />
      )}
      {pw.vbatt !== undefined && (
        <Fact label="Battery" icon="battery" color={grey ?? (isFlat ? red : quiet)} text={`${pw.vbatt.toFixed(1)}V`} />
      )}
      {alm > 0 && (
        <Way label="Alerts" tint={TONES.yellow} onPress={() => navigate('VehicleAlerts', { vindex, tag })}>
          <Value icon="warning" color={ink(TONES.yellow)} isBold text={alm} />
        </Way>
      )}
      {maxsp > 0 && spe > maxsp && <Fact label="Overspeed" icon="speedometer" color={red} tint={TONES.red} />}
      {vehicle.cam === 1 && (
        <Way label="Camera" tint={grey ?? CAMERA} onPress={() => navigate('VehicleCamera', cameraParams(vehicle))}>
          <Value icon="camera3" color={grey ?? ink(CAMERA)} />
        </Way>
      )}
      {medias > 0 && (
        <Way label="Medias" isLast onPress={() => navigate('CameraFiles', cameraParams(vehicle))}>
          <Icon name="images" size={24} color={today > 0 ? green : ink(TONES.blue)} />
          {today > 0 && (
            <Text variant="note" color={green}>
              {today > 99 ? '99+' : today}
            </Text>
          )}
        </Way>
      )}
      {vehicle.can ? (
        <Way
          label="CAN Bus"
          tint={grey ?? CAN.color}
          onPress={() => navigate('VehicleCAN', { vindex, tag, title: 'CAN Bus', ...CAN })}
        >
          <Value icon="mfms" color={grey ?? ink(CAN.color)} />
        </Way>
      ) : null}
    </View>
  );
}

interface ValueProps {
  icon: GlyphName;
  color: string;
  isBold?: boolean;
  text?: string | number;
  style?: StyleProp<TextStyle>;
  accessibilityLabel?: string;
}

/** One text, icon included, since a list draws hundreds of these. */
function Value({ icon, color, isBold, text, style, accessibilityLabel }: ValueProps) {
  return (
    <Text
      numberOfLines={1}
      accessibilityLabel={accessibilityLabel}
      variant="note"
      color={color}
      style={[{ fontWeight: isBold ? 'bold' : '500' }, style]}
    >
      <Icon name={icon} size={12} color={color} />
      {text === undefined ? null : ` ${text}`}
    </Text>
  );
}

function Fact({ label, tint = TONES.green, ...value }: ValueProps & { label: string; tint?: string }) {
  const t = useT();
  return (
    <Value {...value} accessibilityLabel={`${t(label)} ${value.text ?? ''}`} style={[styles.fact, ground(tint)]} />
  );
}

interface WayProps {
  label: string;
  tint?: string;
  /** Stands at the right end of the line. */
  isLast?: boolean;
  onPress: () => void;
  children: ReactNode;
}

function Way({ label, tint, isLast, onPress, children }: WayProps) {
  const t = useT();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      onPress={onPress}
      style={({ pressed }) => [styles.reach, isLast && styles.last, pressed && styles.pressed]}
    >
      <View style={[styles.pill, tint ? ground(tint) : undefined]}>{children}</View>
    </Pressable>
  );
}

const ground = (tint: string) => ({ backgroundColor: `${tint}20` });

const styles = StyleSheet.create({
  badges: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 4,
    paddingHorizontal: 10,
    paddingVertical: 8,
  },
  // Reaches into the free space above and below, so that a finger finds it and the card stays low.
  reach: { minWidth: 44, height: 44, marginVertical: -6, justifyContent: 'center' },
  last: { marginLeft: 'auto' },
  pressed: { opacity: 0.5 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    minHeight: 26,
    paddingHorizontal: 6,
    borderRadius: 7,
  },
  fact: { lineHeight: 26, paddingHorizontal: 6, borderRadius: 7, overflow: 'hidden' },
});
