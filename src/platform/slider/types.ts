export interface SliderProps {
  /** Names the control for a screen reader. */
  label: string;
  /** A whole number from 0 to `max`. */
  value: number;
  max: number;
  /** Each new value while the user moves the slider. */
  onChange: (value: number) => void;
  /** The value at which the user let go. */
  onRelease?: (value: number) => void;
  fillColor: string;
  trackColor: string;
  /** The fill's colour when not given. */
  thumbColor?: string;
  disabled?: boolean;
}
