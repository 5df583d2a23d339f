import { report } from '@/core/report';

import type { StoredPlaces } from './stored_fleet';

interface PlaceStorage<Place> {
  load(): Promise<StoredPlaces<Place>>;
  save(places: Place[]): Promise<unknown>;
}

/** One kind of an account's places: those that the device kept at once, the server's when these are old. */
export class PlaceLists<Place> {
  constructor(
    private readonly stored: PlaceStorage<Place>,
    private readonly ask: () => Promise<Place[]>,
    private readonly show: (places: Place[]) => void,
  ) {}

  /** `isCurrent` tells whether the account is still the one shown, `mayAsk` whether requests would speak for it. */
  async load(isCurrent: () => boolean, mayAsk: () => boolean) {
    const { places, isFresh } = await this.stored.load();
    if (!isCurrent()) return;
    if (places.length) this.show(places);
    if ((places.length && isFresh) || !mayAsk()) return;
    await this.refresh(isCurrent);
  }

  async refresh(isCurrent: () => boolean) {
    try {
      const places = await this.ask();
      if (!isCurrent()) return;
      this.show(places);
      await this.stored.save(places);
    } catch (failure) {
      // What is shown stays.
      report('places', failure);
    }
  }
}
