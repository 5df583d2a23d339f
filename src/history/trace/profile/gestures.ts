import { latestStart, MAX_ZOOM, pointAt, spanOf, windowOf, type ProfileView } from './window';

/** Points that a finger may move and still tap. */
const TAP = 5;
/** Fingers closer than this tell no distance. */
const CLOSE = 20;

interface Chart extends ProfileView {
  count: number;
  playIndex: number;
  /** Width of the chart with what surrounds it. */
  room: number;
  /** The plot within the drawing. */
  left: number;
  plotWidth: number;
  onZoomChange: (zoom: number) => void;
  onViewStartChange: (start: number) => void;
  onSeek: (index: number) => void;
}

/**
 * What fingers and buttons do to a chart's window. It holds the window in force itself: a move of a finger often comes
 * before the drawing that shows the one before.
 */
export class ProfileGestures {
  private chart: Chart | undefined;
  private zoom = 1;
  /** Between the moves of a gesture not rounded, so that slow ones add up. */
  private start = 0;
  private fingers = 0;
  private moved = false;
  private reference = { x: 0, distance: 0, zoom: 1, start: 0 };

  /** Called with what the chart was last given. */
  follow(chart: Chart) {
    this.chart = chart;
    if (this.fingers) return;
    this.zoom = chart.zoom;
    this.start = chart.viewStart;
  }

  /** Fingers touch the chart, move on it or leave it; `touches` are the horizontal places of those that are there. */
  touch(touches: readonly number[]) {
    const [first, second] = touches;
    if (first === undefined) return;
    const distance = second === undefined ? 0 : Math.abs(second - first);
    if (touches.length !== this.fingers) {
      // A finger more or less begins anew from where the window is, so that nothing jumps.
      this.moved = this.fingers > 0 || touches.length > 1;
      this.fingers = touches.length;
      this.reference = { x: first, distance, zoom: this.zoom, start: this.startInForce() };
      return;
    }
    if (!this.moved) {
      if (Math.abs(first - this.reference.x) <= TAP) return;
      this.moved = true;
      this.reference.x = first;
    }
    if (second === undefined) this.pan(first - this.reference.x);
    else if (this.reference.distance > CLOSE) this.pinch(distance / this.reference.distance);
  }

  /** The last finger left, at `x` of the drawing. */
  release(x: number) {
    const { chart, moved } = this;
    this.cancel();
    if (!chart || moved) return;
    const share = (x - chart.left) / chart.plotWidth;
    const index = pointAt(windowOf(chart.count, { zoom: this.zoom, viewStart: this.start }), share);
    if (index !== undefined) chart.onSeek(index);
  }

  cancel() {
    this.fingers = 0;
    this.moved = false;
  }

  readonly zoomIn = () => this.zoomAroundPlayer(Math.min(this.zoom * 2, MAX_ZOOM));

  readonly zoomOut = () => this.zoomAroundPlayer(Math.max(this.zoom / 2, 1));

  readonly reset = () => this.show(1, 0);

  private zoomAroundPlayer(zoom: number) {
    const { count = 0, playIndex = 0 } = this.chart ?? {};
    this.show(zoom, zoom === 1 ? 0 : Math.max(0, playIndex - Math.floor(Math.floor(count / zoom) / 2)));
  }

  private pinch(growth: number) {
    const zoom = Math.max(1, Math.min(this.reference.zoom * growth, MAX_ZOOM));
    this.show(zoom, Math.min(this.start, latestStart(this.chart?.count ?? 0, zoom)));
  }

  private pan(distance: number) {
    const { chart, zoom } = this;
    if (!chart || zoom <= 1) return;
    const shift = (distance * spanOf(chart.count, zoom)) / (chart.room - 40);
    this.show(zoom, Math.max(0, Math.min(this.reference.start - shift, latestStart(chart.count, zoom))));
  }

  private show(zoom: number, start: number) {
    if (zoom !== this.zoom) this.chart?.onZoomChange(zoom);
    this.zoom = zoom;
    this.start = start;
    this.chart?.onViewStartChange(Math.round(start));
  }

  /** A start that was set beyond the last full window shows that one. */
  private startInForce() {
    return Math.max(0, Math.min(this.start, latestStart(this.chart?.count ?? 0, this.zoom)));
  }
}
