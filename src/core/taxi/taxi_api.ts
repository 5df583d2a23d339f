import { ask } from '../server/ask';
import { fields, optionalNumber, rows, text } from '../server/read';
import { readHomeFeed, type HomeFeed } from './home_feed';

export type { FeedArticle, FeedPromotion, FeedSuggestion, HomeFeed } from './home_feed';

export type PlaceHit = ReturnType<typeof readPlace>;
const readPlace = fields({
  name: text,
  address: text,
  /** Undefined for a place that can't be shown on the map. */
  lat: optionalNumber,
  lng: optionalNumber,
});

export interface SearchArea {
  lat: number;
  lng: number;
  /** Metres. */
  radius?: number;
  city?: string;
}

const taxi = (plug: string, task: string) => ({ plug, package: 'taxi', task });

/** Null when there is none or it can't be had. */
export async function getHomeFeed(): Promise<HomeFeed | null> {
  try {
    return readHomeFeed(await ask(taxi('TaxiHomeFeed', 'get')));
  } catch {
    return null;
  }
}

export async function searchPlaces(query: string, near?: SearchArea, limit = 10): Promise<PlaceHit[]> {
  const area = near && { lat: near.lat, lng: near.lng, radius: near.radius || undefined, city: near.city || undefined };
  return rows(await ask({ ...taxi('TaxiPlaces', 'search'), q: query, limit, ...area })).map(readPlace);
}
