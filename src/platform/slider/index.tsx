import NativeSlider from '@react-native-community/slider';

import type { SliderProps } from './types';

export function Slider({ label, value, max, onChange, onRelease, fillColor, trackColor, ...rest }: SliderProps) {
  return (
    <NativeSlider
      accessibilityLabel={label}
      value={value}
      minimumValue={0}
      maximumValue={max}
      step={1}
      onValueChange={onChange}
      onSlidingComplete={onRelease}
      minimumTrackTintColor={fillColor}
      maximumTrackTintColor={trackColor}
      thumbTintColor={rest.thumbColor ?? fillColor}
      disabled={rest.disabled}
      style={{ height: 44, alignSelf: 'stretch' }}
    />
  );
}
