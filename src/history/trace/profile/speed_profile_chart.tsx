/*
 * Puts the drawing, the touches on it and the zoom buttons together. Fingers and buttons go to one
 * ProfileGestures object, which works out the new window and reports it through the callbacks. The
 * owner stores it and passes it back as zoom and viewStart, from which Curves draws, and an effect
 * then tells the gestures what was shown. Without an owner that stores these values, the drawing
 * would stay where it is.
 */
import { useEffect, useState } from 'react';
import {
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type GestureResponderEvent,
  type ViewStyle,
} from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import type { PlaybackPoint, TripRow } from '@/fleet/api/history';
import { Text } from '@/kit/look/text';

import { Curves, type ChartColors } from './curves';
import { LEFT, plotWidthOf, type ProfileSize } from './drawing';
import { ProfileGestures } from './gestures';
import type { ProfileView } from './window';

/** What a page has above and below the tall chart: its header and the buttons. */
const AROUND = 130;

/** A browser would otherwise zoom the page under two fingers. */
const OWN_TOUCHES = { userSelect: 'none', touchAction: 'none' } as ViewStyle;

interface SpeedProfileChartProps extends ProfileView {
  /** Oldest first. */
  points: readonly PlaybackPoint[];
  trips: readonly TripRow[];
  /** Positions in `trips`; their alarms are not marked. */
  hiddenTrips: ReadonlySet<number>;
  /**
   * An index in `points`. The zoom buttons centre the window on it.
   */
  playIndex: number;
  onZoomChange: (zoom: number) => void;
  /**
   * Gets a whole number, though the gestures keep fractions between moves.
   */
  onViewStartChange: (start: number) => void;
  /** A point was touched. */
  onSeek: (index: number) => void;
  color: ChartColors;
  /** Its width; the window's when left out. */
  room?: number;
  /** Drawn taller. */
  expanded?: boolean;
  /**
   * Without it there is no button for full screen or closing.
   */
  onToggleExpand?: () => void;
}

/** Speed over time beside the speed limits. Whoever shows it holds its window, so that two charts can share one. */
export function SpeedProfileChart(props: SpeedProfileChartProps) {
  const { points, trips, hiddenTrips, playIndex, zoom, viewStart, color, expanded = false, onToggleExpand } = props;
  const { onZoomChange, onViewStartChange, onSeek } = props;
  const t = useT();
  const window = useWindowDimensions();
  const { room = window.width } = props;
  // One object for the life of the component, as it remembers a gesture across renders.
  const [gestures] = useState(() => new ProfileGestures());
  const count = points.length;
  // The 20 are the drawing's side margins of 10 each. Expanded, a window 800 high gives the full
  // 400, one of 500 gives 370.
  const size: ProfileSize = { width: room - 20, height: expanded ? Math.min(400, window.height - AROUND) : 130 };
  const plotWidth = plotWidthOf(size);

  // Has no dependency list on purpose: after each render the gestures need the current callbacks,
  // sizes and played point. During a touch, follow leaves zoom and start alone, so a late render
  // cannot pull the chart back.
  useEffect(() => {
    gestures.follow({
      count,
      playIndex,
      zoom,
      viewStart,
      room,
      left: LEFT,
      plotWidth,
      onZoomChange,
      onViewStartChange,
      onSeek,
    });
  });

  if (!count)
    return (
      <Text variant="small" color={color.textTertiary} style={styles.empty}>
        Aucune donnee
      </Text>
    );
  // A single point makes no line. Both early returns come after the hooks, which have to run in
  // the same order on every render.
  if (count < 2) return null;
  // Page coordinates serve here because moves and pinches need only differences. When the last
  // finger leaves, the list is empty and the call does nothing.
  const touch = ({ nativeEvent }: GestureResponderEvent) =>
    gestures.touch(nativeEvent.touches.map(({ pageX }) => pageX));
  // Start and end are handled besides grant and move, so that a second finger is noticed as it
  // comes or goes. Requests to give up the touch are refused, which keeps a surrounding scroller
  // from taking over a drag. The release passes locationX, since choosing a point needs the place
  // within the drawing; Curves lets touches through, so it is measured from this view.
  return (
    <View>
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={t('Speed profile')}
        style={[styles.drawing, OWN_TOUCHES, size]}
        onStartShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={touch}
        onResponderStart={touch}
        onResponderMove={touch}
        onResponderEnd={touch}
        onResponderRelease={({ nativeEvent }) => gestures.release(nativeEvent.locationX)}
        onResponderTerminate={() => gestures.cancel()}
      >
        <Curves {...{ points, trips, hiddenTrips, zoom, viewStart, playIndex, color, size }} />
      </View>
      <View style={styles.controls}>
        {onToggleExpand && (
          <ChartButton
            icon={expanded ? 'resize-shrink' : 'fullscreens'}
            label={expanded ? t('Close') : t('Full screen')}
            ink={color.primary}
            {...{ color, onPress: onToggleExpand }}
          />
        )}
        <ChartButton icon="minus" label={t('Zoom out')} ink={color.text} color={color} onPress={gestures.zoomOut} />
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Reset')}
          onPress={gestures.reset}
          style={styles.reach}
        >
          <Text variant="caption" weight="bold" color={zoom > 1 ? color.primary : color.textTertiary}>
            {zoom > 1 ? `${Math.round(zoom)}x` : '1x'}
          </Text>
        </Pressable>
        <ChartButton icon="plus" label={t('Zoom in')} ink={color.text} color={color} onPress={gestures.zoomIn} />
      </View>
    </View>
  );
}

interface ChartButtonProps {
  icon: GlyphName;
  label: string;
  ink: string;
  color: ChartColors;
  onPress: () => void;
}

/**
 * `ink` colours just the icon, while `color` gives the disc and its border. The disc is 28 wide
 * inside a touch area of 44, which makes it easier to hit.
 */
function ChartButton({ icon, label, ink, color, onPress }: ChartButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
    >
      <View style={[styles.button, { backgroundColor: color.surface, borderColor: color.divider }]}>
        <Icon name={icon} size={12} color={ink} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  empty: { textAlign: 'center', paddingVertical: 30 },
  drawing: { marginHorizontal: 10, marginVertical: 6 },
  // The touch areas reach into the empty room around the drawing.
  controls: { flexDirection: 'row', justifyContent: 'center', marginTop: -10, marginBottom: -4 },
  reach: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  button: { width: 28, height: 28, borderRadius: 14, borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
