import type { TurningProps } from './turning.types';

export function Turning({ heading, duration, children }: TurningProps) {
  return <div style={{ transform: `rotate(${heading}deg)`, transition: `transform ${duration}ms` }}>{children}</div>;
}
