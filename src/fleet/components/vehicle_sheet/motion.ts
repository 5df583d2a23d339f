import { Animated } from 'react-native';

const HIDDEN = 400;
const FRICTION = 10;
const FAR = 100;
/** Points in a millisecond. */
const FAST = 1;

interface Touch {
  y: number;
  at: number;
}

/** The sheet springs up from below, follows a finger down, and leaves when it was pulled far or fast enough. */
export class SheetMotion {
  readonly offset = new Animated.Value(HIDDEN);
  private start = 0;
  private last: Touch = { y: 0, at: 0 };
  private speed = 0;

  appear() {
    this.offset.setValue(HIDDEN);
    this.settle();
  }

  grab(touch: Touch) {
    this.start = touch.y;
    this.last = touch;
    this.speed = 0;
  }

  drag(touch: Touch) {
    const time = touch.at - this.last.at;
    if (time > 0) this.speed = (touch.y - this.last.y) / time;
    this.last = touch;
    this.offset.setValue(Math.max(0, touch.y - this.start));
  }

  release(onLeft: () => void) {
    if (this.last.y - this.start <= FAR && this.speed <= FAST) return this.settle();
    Animated.timing(this.offset, { toValue: HIDDEN, duration: 200, useNativeDriver: true }).start(onLeft);
  }

  settle() {
    Animated.spring(this.offset, { toValue: 0, friction: FRICTION, useNativeDriver: true }).start();
  }
}
