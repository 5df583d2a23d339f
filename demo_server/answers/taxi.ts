/*
 * Answers the requests of the taxi app: its home feed, the search for places and the registering
 * of devices for push messages. The search runs over a list built once from the city's places and
 * streets. Tokens are kept in a set per account, so registering one twice counts once, and the
 * push test reports how many there are without sending.
 */
import type { Answers, Context } from '../context';
import type { Spot } from '../types';
import { city, distanceKm } from '../world/city';
import { perAccount } from '../world/kept';
import { addressNear } from '../world/places';
import { homeFeed } from './home_feed';

/** Push tokens that devices registered. */
const tokensOf = perAccount(() => new Set<string>());

/**
 * A street stands at the middle point of its line: with five points that is index 2. One without
 * points falls back to the centre.
 */
const searched = [
  ...city.places.map(({ name, at }) => ({ name, at })),
  ...city.streets.map(({ name, line }) => ({ name, at: line[line.length >> 1] ?? city.centre })),
];

function search({ params }: Context) {
  // Splits accented letters and drops the accents, so that 'depot' finds 'Dépôt'. Both the query
  // and the names have to go through it.
  const plain = (text: string) =>
    text
      .normalize('NFD')
      .replace(/[\u0300-\u036f]/g, '')
      .toLowerCase();
  const wanted = plain(params.q ?? '').trim();
  const from: Spot = [Number(params.lat) || city.centre[0], Number(params.lng) || city.centre[1]];
  // The radius comes in metres and is compared in kilometres; without one it is 50 km.
  const reach = (Number(params.radius) || 50_000) / 1000;
  // An empty query finds nothing here. Sorting comes before the cut, so the limit keeps the
  // nearest, and addresses are looked up for those alone.
  const hits = searched
    .map((place) => ({ ...place, km: distanceKm(place.at, from) }))
    .filter(({ name, km }) => wanted && plain(name).includes(wanted) && km <= reach)
    .sort((a, b) => a.km - b.km);
  return {
    rows: hits
      .slice(0, Number(params.limit) || 10)
      .map(({ name, at: [lat, lng] }) => ({ name, address: addressNear([lat, lng]), lat, lng })),
  };
}

export const answers: Answers = {
  'plug/TaxiHomeFeed/get': homeFeed,
  'plug/TaxiPlaces/search': search,
  'plug/TaxiPush/register': (context) => {
    if (!context.params.token) return { success: false };
    tokensOf(context.fleet).add(context.params.token);
    return { success: true };
  },
  'plug/TaxiPush/unregister': (context) => ({ success: tokensOf(context.fleet).delete(context.params.token ?? '') }),
  'plug/TaxiPush/test': (context) => {
    const { size } = tokensOf(context.fleet);
    const error = size ? '' : 'No device is registered for this account';
    // Nothing is sent from here: the demonstration has no push service, and says so.
    return {
      ok: false,
      sent: 0,
      tokens_found: size,
      project_id: 'demo',
      credentials_file_ok: false,
      access_token_ok: false,
      error: error || 'The demonstration has no push service',
    };
  },
};
