import { ask } from '../server/ask';
import { api } from '../server/http';
import { flag, number, record, rows, text } from '../server/read';
import { readHomeFeed, type HomeFeed } from './home_feed';

export type { FeedArticle, FeedPromotion, FeedSuggestion, HomeFeed } from './home_feed';

export interface PlaceHit {
  name: string;
  address: string;
  /** Undefined for a place that can't be shown on the map. */
  lat: number | undefined;
  lng: number | undefined;
}

export interface SearchArea {
  lat: number;
  lng: number;
  /** Metres. */
  radius?: number;
  city?: string;
}

/** What became of a test push; the service's own account of itself is for whoever looks after it. */
export interface PushTest {
  ok: boolean;
  sent: number;
  /** Undefined when the service did not come so far as to look. */
  tokens_found: number | undefined;
  project_id: string;
  credentials_file_ok: boolean;
  access_token_ok: boolean;
  error: string;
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
  return rows(await ask({ ...taxi('TaxiPlaces', 'search'), q: query, limit, ...area })).map((row) => ({
    name: text(row.name),
    address: text(row.address),
    lat: number(row.lat, undefined),
    lng: number(row.lng, undefined),
  }));
}

/** True when the server has taken the device's token. */
export async function registerPushToken(
  token: string,
  { app = 'fleet', platform = 'android', deviceInfo }: { app?: string; platform?: string; deviceInfo?: string } = {},
): Promise<boolean> {
  const body = { ...taxi('TaxiPush', 'register'), token, app, platform, device_info: deviceInfo || undefined };
  return isSuccess((await api.post('', body)).data);
}

export async function unregisterPushToken(token: string): Promise<boolean> {
  return isSuccess((await api.post('', { ...taxi('TaxiPush', 'unregister'), token })).data);
}

/** Has the server push a message to the user's devices. */
export async function testPushNotification(): Promise<PushTest> {
  const reply = record((await api.post('', taxi('TaxiPush', 'test'), { once: true })).data);
  return {
    ok: flag(reply.ok),
    sent: number(reply.sent),
    tokens_found: number(reply.tokens_found, undefined),
    project_id: text(reply.project_id),
    credentials_file_ok: flag(reply.credentials_file_ok),
    access_token_ok: flag(reply.access_token_ok),
    error: text(reply.error),
  };
}

const isSuccess = (reply: unknown) => flag(record(reply).success);
