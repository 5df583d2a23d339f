import type { GeoJSONSource, Map as VectorMap, StyleSpecification } from 'maplibre-gl';

export interface Shape {
  geometry: GeoJSON.LineString | GeoJSON.Polygon;
  stroke: string;
  width: number;
  fill?: string;
  order: number;
  press?: () => void;
}

const SOURCE = 'application shapes';
const FILL = 'application fills';

/** A style with the place for lines and areas on top: one source for all of them, drawn by what each says of itself. */
export function withShapes(style: StyleSpecification): StyleSpecification {
  return {
    ...style,
    sources: {
      ...style.sources,
      [SOURCE]: { type: 'geojson', data: { type: 'FeatureCollection', features: [] }, tolerance: 0.3 },
    },
    layers: [
      ...style.layers,
      {
        id: FILL,
        type: 'fill',
        source: SOURCE,
        filter: ['has', 'fill'],
        layout: { 'fill-sort-key': ['get', 'order'] },
        paint: { 'fill-color': ['get', 'fill'], 'fill-antialias': false },
      },
      {
        id: 'application lines',
        type: 'line',
        source: SOURCE,
        filter: ['>', ['get', 'width'], 0],
        layout: { 'line-sort-key': ['get', 'order'], 'line-join': 'round', 'line-cap': 'round' },
        paint: { 'line-color': ['get', 'stroke'], 'line-width': ['get', 'width'] },
      },
    ],
  };
}

/** The lines and areas on one map. Changes gather until the next frame and go out as differences. */
export class Shapes {
  private readonly shapes = new Map<number, Shape>();
  private readonly changed = new Set<number>();
  private frame = 0;
  private lastId = 0;

  constructor(private readonly map: VectorMap) {
    map.on('style.load', () => {
      this.changed.clear();
      this.source()?.setData({
        type: 'FeatureCollection',
        features: [...this.shapes].map(([id, shape]) => feature(id, shape)),
      });
    });
  }

  newId() {
    return ++this.lastId;
  }

  put(id: number, shape: Shape) {
    this.shapes.set(id, shape);
    this.change(id);
  }

  remove(id: number) {
    this.shapes.delete(id);
    this.change(id);
  }

  /** The pressable area at a point of the map, the uppermost first. */
  pressableAt(point: { x: number; y: number }): Shape | undefined {
    if (!this.map.getLayer(FILL)) return undefined;
    return this.map
      .queryRenderedFeatures([point.x, point.y], { layers: [FILL] })
      .map(({ id }) => this.shapes.get(Number(id)))
      .find((shape) => shape?.press);
  }

  /** Shapes that leave together with their map change nothing any more. */
  end() {
    cancelAnimationFrame(this.frame);
    this.frame = -1;
  }

  private change(id: number) {
    this.changed.add(id);
    this.frame ||= requestAnimationFrame(() => {
      this.frame = 0;
      const source = this.source();
      if (!source || !this.changed.size) return;
      const ids = [...this.changed];
      this.changed.clear();
      source.updateData({
        remove: ids.filter((changed) => !this.shapes.has(changed)),
        add: ids.flatMap((changed) => {
          const shape = this.shapes.get(changed);
          return shape ? [feature(changed, shape)] : [];
        }),
      });
    });
  }

  private source() {
    return this.map.getSource<GeoJSONSource>(SOURCE);
  }
}

function feature(id: number, { geometry, stroke, width, fill, order }: Shape): GeoJSON.Feature {
  return { type: 'Feature', id, geometry, properties: { stroke, width, order, ...(fill ? { fill } : {}) } };
}
