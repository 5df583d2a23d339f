import { Animated } from 'react-native';

const HIDDEN = 400;
const FRICTION = 10;
/** A finger that only presses a button moves a little, too. */
const STEADY = 8;
const FAR = 100;
/** Points in a millisecond. */
const FAST = 1;
/** The speed is taken over this time: single moves are reported in bursts. */
const RECENT = 100;

interface Touch {
  y: number;
  at: number;
}

/** The sheet springs up from below, follows a finger down, and leaves when it was pulled far or fast enough. */
export class SheetMotion {
  readonly offset = new Animated.Value(HIDDEN);
  private start = 0;
  private recent: Touch[] = [];

  appear() {
    this.offset.setValue(HIDDEN);
    this.settle();
  }

  begin(touch: Touch) {
    this.start = touch.y;
    this.recent = [touch];
  }

  isDragged(touch: Touch) {
    return Math.abs(touch.y - this.start) > STEADY;
  }

  drag(touch: Touch) {
    this.recent = [...this.recent.filter(({ at }) => touch.at - at <= RECENT), touch];
    this.offset.setValue(Math.max(0, touch.y - this.start));
  }

  release(onLeft: () => void) {
    if (!this.isPulledAway()) return this.settle();
    Animated.timing(this.offset, { toValue: HIDDEN, duration: 200, useNativeDriver: true }).start(onLeft);
  }

  settle() {
    Animated.spring(this.offset, { toValue: 0, friction: FRICTION, useNativeDriver: true }).start();
  }

  private isPulledAway() {
    const first = this.recent[0];
    const last = this.recent.at(-1);
    if (!first || !last) return false;
    return last.y - this.start > FAR || last.y - first.y > FAST * (last.at - first.at);
  }
}
