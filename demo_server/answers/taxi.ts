import type { Answers, Context } from '../context';
import type { Spot } from '../types';
import { city, distanceKm } from '../world/city';
import { addressNear } from '../world/places';
import { homeFeed } from './home_feed';

/** Push tokens that devices registered, by account. */
const tokens = new WeakMap<object, Set<string>>();

function tokensOf({ account }: Context) {
  let held = tokens.get(account);
  if (!held) tokens.set(account, (held = new Set()));
  return held;
}

const searched = [
  ...city.places.map(({ name, at }) => ({ name, at })),
  ...city.streets.map(({ name, line }) => ({ name, at: line[line.length >> 1] ?? city.centre })),
];

function search({ params }: Context) {
  const plain = (text: string) =>
    text
      .normalize('NFD')
      .replace(/[\u0300-\u036f]/g, '')
      .toLowerCase();
  const wanted = plain(params.q ?? '').trim();
  const from: Spot = [Number(params.lat) || city.centre[0], Number(params.lng) || city.centre[1]];
  const reach = (Number(params.radius) || 50_000) / 1000;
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
    tokensOf(context).add(context.params.token);
    return { success: true };
  },
  'plug/TaxiPush/unregister': (context) => ({ success: tokensOf(context).delete(context.params.token ?? '') }),
  'plug/TaxiPush/test': (context) => {
    const { size } = tokensOf(context);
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
