/*
 * Offers one shared list of hazards as buttons and hands the pressed type to the caller; sending
 * it is the caller's work. The list feeds either a plain wrapping row or a round button that swaps
 * places with a panel of tiles. Only the second form keeps state: whether it is open, the height
 * it has, and two counters whose difference colours the round button.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { IconButton, Text, TONES, useTones } from '@/kit';
import { readable } from '@/kit/look/ink';

import type { DriveReport } from '../api/hazards';

type HazardType = DriveReport['type'];

interface Hazard {
  type: HazardType;
  glyph: GlyphName;
  label: string;
  color: string;
}

/**
 * The order here is the order on screen, and `type` is the React key, so each may stand only once.
 * Colours must be six-digit hex, since opacity is appended: `#6b7280` becomes `#6b72801f`, about
 * 12% opaque.
 */
export const DRIVE_REPORT_TYPES: readonly Hazard[] = [
  { type: 'police', glyph: 'driver', label: 'Police', color: TONES.blue },
  { type: 'accident', glyph: 'car_crash', label: 'Accident', color: TONES.red },
  { type: 'danger', glyph: 'warning', label: 'Danger', color: TONES.amber },
  { type: 'radar', glyph: 'radar', label: 'Radar', color: TONES.violet },
  { type: 'pothole', glyph: 'cone', label: 'Nid poule', color: '#6b7280' },
  { type: 'works', glyph: 'tools', label: 'Travaux', color: TONES.orange },
];

/** So long the driver sees that the report is on its way. */
const THANKS = 3000;

interface DriveReportButtonsProps {
  onReport: (type: HazardType) => void;
  /** One button over the lower right of a map, which opens the others. */
  compact?: boolean;
}

/**
 * The forms are separate components, so a change of `compact` while mounted drops an open panel
 * and running thanks.
 */
export function DriveReportButtons({ onReport, compact = false }: DriveReportButtonsProps) {
  return compact ? <FloatingReports onReport={onReport} /> : <ReportRow onReport={onReport} />;
}

function ReportRow({ onReport }: Pick<DriveReportButtonsProps, 'onReport'>) {
  const { ink } = useTones();
  return (
    <View style={styles.row}>
      {DRIVE_REPORT_TYPES.map(({ type, glyph, label, color }) => (
        <Pressable
          key={type}
          accessibilityRole="button"
          onPress={() => onReport(type)}
          style={({ pressed }) => [styles.flat, { backgroundColor: `${color}1f` }, pressed && styles.pressed]}
        >
          <Icon name={glyph} size={16} color={ink(color)} />
          <Text variant="small" weight="semibold" color={ink(color)}>
            {label}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

function FloatingReports({ onReport }: Pick<DriveReportButtonsProps, 'onReport'>) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  // Infinity until the first layout, so that an unmeasured map counts as high enough for three
  // rows.
  const [room, setRoom] = useState(Infinity);
  const [reports, setReports] = useState(0);
  const [thanked, setThanked] = useState(0);
  // Counters instead of a flag: a second report during the thanks moves `reports` from 1 to 2 and
  // so restarts the timer, which setting true again would not.
  const isThanking = reports > thanked;

  // The cleanup clears the former timer, so the time runs from the latest report, and none is left
  // after unmounting.
  useEffect(() => {
    const timer = setTimeout(() => setThanked(reports), THANKS);
    return () => clearTimeout(timer);
  }, [reports]);

  // The callback runs first: if it throws, the panel stays open and nothing turns green. A promise
  // it returns is not awaited, so green doesn't mean that the server took the report.
  const report = (type: HazardType) => {
    onReport(type);
    setReports(reports + 1);
    setOpen(false);
  };

  // Stretched over the height of its parent less EDGE, so the measured height doesn't change when
  // the panel opens.
  return (
    <View style={styles.place} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}>
      {isOpen ? (
        <View style={styles.panel}>
          <View style={[styles.grid, room < THREE_ROWS && styles.lowGrid]}>
            {DRIVE_REPORT_TYPES.map((hazard) => (
              <HazardTile key={hazard.type} hazard={hazard} onPress={() => report(hazard.type)} />
            ))}
          </View>
          <IconButton glyph="cross1" label="Close" size={14} color="#999999" onPress={() => setOpen(false)} />
        </View>
      ) : (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Report a hazard')}
          aria-expanded={false}
          onPress={() => setOpen(true)}
          style={({ pressed }) => [styles.round, isThanking && styles.thanks, pressed && styles.pressed]}
        >
          <Icon name="warning" size={24} color={isThanking ? TONES.white : TONES.amber} />
        </Pressable>
      )}
      <View style={styles.below} />
    </View>
  );
}

function HazardTile({ hazard: { glyph, label, color }, onPress }: { hazard: Hazard; onPress: () => void }) {
  // PANEL is declared further down, which works because this runs only on rendering, once the
  // module has been evaluated.
  const shown = readable(color, PANEL);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { borderColor: color, backgroundColor: `${color}26` },
        pressed && styles.pressed,
      ]}
    >
      <Icon name={glyph} size={22} color={shown} />
      <Text variant="caption" weight="semibold" color={shown} numberOfLines={1} maxFontSizeMultiplier={1.2}>
        {label}
      </Text>
    </Pressable>
  );
}

/** Dark in both themes, as all that lies on the map of a drive. */
const PANEL = '#111827';
const EDGE = 8;
/** The height of the open panel. On a lower map its buttons stand in two rows. */
const THREE_ROWS = 232;

/**
 * The grid widths decide the rows: 82 + 8 + 82 = 172 holds two tiles, so six make three rows, and
 * 3 × 82 + 2 × 8 = 262 holds three, so two rows. Whoever changes a tile or the gap must change
 * both widths and THREE_ROWS.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  flat: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12, borderRadius: 22 },
  pressed: { opacity: 0.6 },
  place: {
    position: 'absolute',
    top: 0,
    bottom: EDGE,
    right: EDGE,
    justifyContent: 'flex-end',
    alignItems: 'flex-end',
    pointerEvents: 'box-none',
  },
  /** Gives way where the map is too low for the open panel. */
  below: { flexBasis: 112, flexShrink: 1 },
  round: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${PANEL}e6`,
    boxShadow: '0 2px 6px #00000050',
  },
  thanks: { backgroundColor: TONES.green },
  panel: {
    alignItems: 'center',
    padding: 8,
    borderRadius: 16,
    backgroundColor: PANEL,
    boxShadow: '0 2px 10px #00000080',
  },
  grid: { width: 172, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  lowGrid: { width: 262 },
  tile: {
    width: 82,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderWidth: 1,
    borderRadius: 10,
  },
});
