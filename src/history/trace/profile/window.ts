export const MAX_ZOOM = 16;
const SMALLEST_SPAN = 10;
const SAMPLES = 300;

/** The part of the points that a chart shows, as the user chose it; two charts can share one. */
export interface ProfileView {
  /** 1 to MAX_ZOOM. */
  zoom: number;
  /** Index of the first point. */
  viewStart: number;
}

export interface ProfileWindow {
  /** How many points a full window has. */
  span: number;
  start: number;
  end: number;
  /** Every so many points one is drawn, so that a drawing never has more than some hundreds. */
  step: number;
  /** How many are drawn. */
  samples: number;
}

export const spanOf = (count: number, zoom: number) => Math.max(SMALLEST_SPAN, Math.floor(count / zoom));

export const latestStart = (count: number, zoom: number) => Math.max(0, count - spanOf(count, zoom));

export function windowOf(count: number, { zoom, viewStart }: ProfileView): ProfileWindow {
  const span = spanOf(count, zoom);
  const start = Math.max(0, Math.min(viewStart, latestStart(count, zoom)));
  const end = Math.min(start + span, count);
  const step = Math.max(1, Math.floor((end - start) / SAMPLES));
  return { span, start, end, step, samples: Math.ceil((end - start) / step) };
}

/** The point at a share of the window's width, or undefined beside it. */
export function pointAt({ start, end }: ProfileWindow, share: number): number | undefined {
  return share < 0 || share > 1 ? undefined : start + Math.round(share * (end - start - 1));
}
