/*
 * Lays out the pictures, one or a grid, and turns a sideways drag over a single picture into a
 * change of channel. The touch handlers sit on the parent view: the start of a touch is noted, a
 * move is claimed once it counts as a swipe, and the release picks the next channel from the
 * distance covered.
 */
import { useRef } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { useStore } from '@/core/state/store';

import { ChannelCell } from './channel_cell';
import { gridOf, type LiveStreams } from './streams/live_streams';
import { channelAfterSwipe, isSwipe } from './swipe';

interface StageProps {
  live: LiveStreams;
  cables: readonly number[];
  isFull: boolean;
  muted: boolean;
  /** The unit has not been described yet: the streams start once it is. */
  waiting: boolean;
}

/** The pictures. A cell has the same parent in every layout, so that its player runs on when the phone is turned. */
export function Stage({ live, cables, isFull, muted, waiting }: StageProps) {
  const { selected, layout, isOff } = useStore(live.view);
  // The full window overrides the layout, so a chosen grid shrinks to the selected channel and
  // comes back when the phone is upright.
  const room = isFull ? 'full' : layout;
  const shown = room === 'grid' ? gridOf(cables) : [selected];

  // A ref, since a new touch needs no redraw and the later handlers must read the latest start.
  const touched = useRef({ pageX: 0, pageY: 0 });
  const noteTouch = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
    touched.current = { pageX, pageY };
    // The capture phase sees the touch before any child does; answering false leaves it to them,
    // so retry buttons and grid cells can still be pressed.
    return false;
  };
  const takesDrag = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) =>
    room === 'single' && cables.length > 1 && isSwipe(pageX - touched.current.pageX, pageY - touched.current.pageY);
  // Undefined means that the drag ended too short, for instance after moving back, and the channel
  // stays.
  const endSwipe = ({ nativeEvent: { pageX } }: GestureResponderEvent) => {
    const next = channelAfterSwipe(cables, selected, pageX - touched.current.pageX);
    if (next !== undefined) live.switchChannel(next);
  };

  return (
    <View
      onStartShouldSetResponderCapture={noteTouch}
      onMoveShouldSetResponder={takesDrag}
      onResponderTerminationRequest={() => false}
      onResponderRelease={endSwipe}
      style={stages[room]}
    >
      {shown.map((number) => (
        <ChannelCell
          key={number}
          live={live}
          number={number}
          room={room}
          muted={muted}
          waiting={waiting && !isOff}
          style={cells[room]}
        />
      ))}
    </View>
  );
}

/**
 * Width over height, about 1.79: a picture 360 wide is 201.6 high.
 */
const SHAPE = 1 / 0.56;

const stages = StyleSheet.create({
  single: {},
  full: { flex: 1 },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignContent: 'center',
    gap: 2,
    aspectRatio: SHAPE,
  },
});

/**
 * Two cells of 49.4% leave 1.2% of the width, on a phone 360 wide 4.32, which is more than the gap
 * of 2.
 */
const cells = StyleSheet.create({
  single: { width: '100%', aspectRatio: SHAPE },
  full: { flex: 1 },
  // Two of them and their gap fit any phone.
  grid: { width: '49.4%', aspectRatio: SHAPE },
});
