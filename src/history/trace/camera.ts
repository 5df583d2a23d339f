import { placeOf } from '@/fleet/shared/place';
import type { Bounds, Coordinate, MapHandle } from '@/platform/map/types';

import type { TracePlayer } from './player';
import type { Trace } from './trace';

/** Room for the buttons over the map, and for what the taller tabs below take from it. */
const MARGINS = { top: 80, right: 40, bottom: 70, left: 40 };
const CATCH_UP = 300;
const JUMP = 500;
const ALARM_SPAN = 0.005;

/** Moves the trace's map. */
export class TraceCamera {
  private map: MapHandle | null = null;
  private hasBegun = false;

  readonly take = (map: MapHandle | null) => {
    this.map = map;
  };

  /** Called whenever the map has got a size: only then can it show things whole. */
  begin(coordinates: readonly Coordinate[]) {
    if (!this.hasBegun) this.showAll(coordinates, false);
    this.hasBegun = true;
  }

  showTrip(path: readonly Coordinate[], start: Coordinate | undefined) {
    if (path.length > 1) this.showAll(path, true);
    else if (start) this.map?.animateCamera({ center: start }, JUMP);
  }

  showAlarm({ lat, lng }: { lat: number; lng: number }) {
    const span = { latitudeDelta: ALARM_SPAN, longitudeDelta: ALARM_SPAN };
    this.map?.animateToRegion({ latitude: lat, longitude: lng, ...span }, JUMP);
  }

  /** Keeps the player's point in sight: always in the middle while it plays, otherwise only once it has left the map. */
  follow(player: TracePlayer, points: Trace['points']) {
    return player.index.subscribe(() => {
      const point = points[player.index.get()];
      const center = point && placeOf(point);
      if (!center) return;
      if (player.playing.get()) return this.map?.animateCamera({ center }, player.cameraMove);
      const move = () => this.map?.animateCamera({ center }, CATCH_UP);
      this.map?.getBounds().then((bounds) => (holds(bounds, center) ? undefined : move()), move);
    });
  }

  private showAll(coordinates: readonly Coordinate[], animated: boolean) {
    if (coordinates.length > 1) this.map?.fitToCoordinates(coordinates, MARGINS, animated);
  }
}

function holds({ northEast, southWest }: Bounds, { latitude, longitude }: Coordinate) {
  return (
    latitude >= southWest.latitude &&
    latitude <= northEast.latitude &&
    longitude >= southWest.longitude &&
    longitude <= northEast.longitude
  );
}
