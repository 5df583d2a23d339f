import { useEffect, useRef, type CSSProperties } from 'react';

import type { SliderProps } from './types';

export function Slider({ label, value, max, onChange, onRelease, fillColor, trackColor, ...rest }: SliderProps) {
  const input = useRef<HTMLInputElement>(null);
  useEffect(addStyles, []);
  useEffect(() => {
    // React's own "change" comes with every movement; the browser's comes when the user lets go, wherever that is.
    const element = input.current;
    const release = () => onRelease?.(element?.valueAsNumber ?? 0);
    element?.addEventListener('change', release);
    return () => element?.removeEventListener('change', release);
  }, [onRelease]);
  const filled = max > 0 ? (100 * value) / max : 0;
  const look = {
    '--track': `linear-gradient(to right, ${fillColor} ${filled}%, ${trackColor} ${filled}%)`,
    '--thumb': rest.thumbColor ?? fillColor,
  } as CSSProperties;
  return (
    <input
      ref={input}
      type="range"
      className="platform-slider"
      aria-label={label}
      min={0}
      max={max}
      step={1}
      value={value}
      disabled={rest.disabled}
      onChange={(event) => onChange(event.target.valueAsNumber)}
      style={look}
    />
  );
}

const TRACK = 'height: 4px; border-radius: 2px; background: var(--track);';
const THUMB = 'width: 20px; height: 20px; border: 0; border-radius: 50%; background: var(--thumb);';

/** The parts of a slider can only be reached by a style sheet. */
function addStyles() {
  const id = 'platform-slider-styles';
  if (!document.getElementById(id)) {
    const sheet = document.createElement('style');
    sheet.id = id;
    sheet.textContent = `
      .platform-slider { appearance: none; box-sizing: border-box; width: 100%; height: 44px; margin: 0;
        background: none; cursor: pointer; touch-action: pan-y; }
      .platform-slider:disabled { opacity: 0.5; cursor: default; }
      .platform-slider:focus-visible { outline: 2px solid var(--thumb); outline-offset: -8px; border-radius: 12px; }
      .platform-slider::-webkit-slider-runnable-track { ${TRACK} }
      .platform-slider::-moz-range-track { ${TRACK} }
      .platform-slider::-webkit-slider-thumb { appearance: none; margin-top: -8px; ${THUMB} }
      .platform-slider::-moz-range-thumb { ${THUMB} }`;
    document.head.append(sheet);
  }
}
