import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import { config } from '@/config';
import { storage } from '@/platform/storage';

export type MapBackEnd = 'google' | 'maplibre';

const KEY = 'map:provider';

/** Styles of the vector back-end. */
export const MAPLIBRE_STYLES = {
  standard: `${config.mapStyleServer}/styles/liberty`,
  light: `${config.mapStyleServer}/styles/positron`,
  dark: `${config.mapStyleServer}/styles/bright`,
};

interface MapChoice {
  provider: MapBackEnd;
  setProvider: (provider: MapBackEnd) => void;
  /** False until the stored choice has been read. */
  ready: boolean;
}

const MapContext = createContext<MapChoice>({ provider: 'maplibre', setProvider: () => {}, ready: false });

export function MapProviderProvider({ children }: { children: ReactNode }) {
  const [provider, setChosen] = useState<MapBackEnd>('maplibre');
  const [ready, setReady] = useState(false);

  useEffect(() => {
    storage
      .get(KEY)
      .then((stored) => {
        if (stored === 'google' || stored === 'maplibre') setChosen(stored);
      })
      .catch(() => {})
      .then(() => setReady(true));
  }, []);

  const setProvider = (chosen: MapBackEnd) => {
    setChosen(chosen);
    storage.set(KEY, chosen).catch(() => {});
  };
  return <MapContext value={{ provider, setProvider, ready }}>{children}</MapContext>;
}

export const useMapProvider = () => use(MapContext);

/** The vector back-end has no aerial pictures. */
export const mapTypeRequiresGoogle = (mapType: string) => mapType === 'satellite' || mapType === 'hybrid';
