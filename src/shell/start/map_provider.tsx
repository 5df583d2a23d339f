/*
 * Holds which map back-end is chosen and shares it through a context. The stored text gives the
 * first value, and a choice made while running overrides it and is written back.
 */
import { createContext, use, useState, type ReactNode } from 'react';

import { readAhead, useStoredText } from '@/core/state/stored_text';
import { storage } from '@/platform/storage';

/** No screen asks for this choice, or goes by it, yet. */
export type MapBackEnd = 'google' | 'maplibre';

const KEY = 'map:provider';

interface MapChoice {
  provider: MapBackEnd;
  setProvider: (provider: MapBackEnd) => void;
  /** False until the stored choice has been read. */
  ready: boolean;
}

const MapContext = createContext<MapChoice>({ provider: 'maplibre', setProvider: () => {}, ready: false });

export function MapProviderProvider({ children }: { children: ReactNode }) {
  const stored = useStoredText(KEY);
  const [chosen, choose] = useState<MapBackEnd>();
  // Stored text other than `google` falls back, so `bing` or nothing at all gives `maplibre`.
  const provider = chosen ?? (stored === 'google' ? stored : 'maplibre');

  const setProvider = (next: MapBackEnd) => {
    // Changes the screen without waiting for storage; a failed write only means the choice is not
    // kept for the next start.
    choose(next);
    storage.set(KEY, next).catch(() => {});
  };
  return <MapContext value={{ provider, setProvider, ready: stored !== undefined }}>{children}</MapContext>;
}

export const readMapChoiceAhead = () => readAhead(KEY);

export const useMapProvider = () => use(MapContext);
