/*
 * Reads the stored view once, then holds the map's look and saves it after each change and each
 * move. `opened` stays as it was loaded and `look` takes over from the first change on. The region
 * lives in the camera and not in state, so a move sets no state here.
 */
import { useEffect, useState } from 'react';

import { device } from '@/platform/device';
import type { MapType, Region } from '@/platform/map/types';

import { MapCamera } from './map_camera';
import { loadMapView, saveMapView, type MapViewState } from './stored_view';

export interface MapViewControl extends Omit<MapViewState, 'region'> {
  camera: MapCamera;
  /** The map's `ref`. */
  takeMap: MapCamera['attach'];
  /** Where the map starts; it doesn't change while the screen is open. */
  initialRegion: Region;
  setMapType: (mapType: MapType) => void;
  setTraffic: (showsTraffic: boolean) => void;
  rested: (region: Region) => void;
}

/** The map as the user left it; undefined until that is read from the device. */
export function useMapView(): MapViewControl | undefined {
  const [camera] = useState(() => new MapCamera());
  const [opened, setOpened] = useState<MapViewState>();
  const [look, setLook] = useState<Pick<MapViewState, 'mapType' | 'showsTraffic'>>();

  useEffect(() => {
    // Loading doesn't wait for the answer, and nothing here depends on it.
    void device
      .askLocationPermission({
        title: 'Position GPS',
        message: 'Torvane a besoin de votre position pour afficher votre localisation sur la carte.',
        accept: 'Autoriser',
        refuse: 'Refuser',
      })
      .catch(() => false);
    void loadMapView().then((view) => {
      // Set before the map first reports a region; otherwise a type chosen before any move would
      // be saved with the default region.
      camera.region = view.region;
      setOpened(view);
    });
  }, [camera]);

  if (!opened) return undefined;
  const { mapType, showsTraffic } = look ?? opened;
  // Storage holds the view as one text, so the camera's current region has to be written along
  // with the look.
  const change = (next: Pick<MapViewState, 'mapType' | 'showsTraffic'>) => {
    setLook(next);
    void saveMapView({ region: camera.region, ...next });
  };
  return {
    camera,
    takeMap: camera.attach,
    initialRegion: opened.region,
    mapType,
    showsTraffic,
    setMapType: (type) => change({ mapType: type, showsTraffic }),
    setTraffic: (traffic) => change({ mapType, showsTraffic: traffic }),
    rested(region) {
      camera.rested(region);
      void saveMapView({ region, mapType, showsTraffic });
    },
  };
}
