import { flag, isRecord, number, record, rows, text, type Row } from '../server/read';
import type { Glyph } from '../theme/icon';

export interface FeedSuggestion {
  key: string;
  icon: string;
  title: string;
  subtitle: string;
  /** "ride_shortcut" (to a destination), "action" or "promo" (with a code). */
  type: string;
  dest_lat: number;
  dest_lng: number;
  dest_name: string;
  action: string;
  promo_code: string;
}

export interface FeedPromotion {
  key: string;
  url: string;
  image: string;
  tint: string;
  /** Code point of the icon font, for a card without a picture. */
  glyph: Glyph;
  title: string;
  sub: string;
  cta: string;
}

export interface FeedArticle {
  tag: string;
  title: string;
  subtitle: string;
  image: string;
  cta: string;
  url: string;
}

/** What the taxi service has for the user's home screen. A text that it doesn't give is empty. */
export interface HomeFeed {
  greeting_emoji: string;
  greeting: string;
  day_label: string;
  user_name: string;
  user_first_name: string;
  active_ride?: { status_label: string; dropoff_address: string };
  last_ride_to_rate?: { id: string };
  suggestions: FeedSuggestion[];
  featured_article?: FeedArticle;
  promotions: FeedPromotion[];
}

/** Null for a reply that isn't a success. */
export function readHomeFeed(reply: unknown): HomeFeed | null {
  const feed = record(reply);
  if (!flag(feed.success)) return null;
  const { active_ride: ride, last_ride_to_rate: rated, featured_article: article } = feed;
  return {
    ...texts(feed, 'greeting_emoji', 'greeting', 'day_label', 'user_name', 'user_first_name'),
    active_ride: isRecord(ride) ? texts(ride, 'status_label', 'dropoff_address') : undefined,
    last_ride_to_rate: isRecord(rated) ? texts(rated, 'id') : undefined,
    suggestions: rows(feed.suggestions).map((row) => ({
      ...texts(row, 'key', 'icon', 'title', 'subtitle', 'type', 'dest_name', 'action', 'promo_code'),
      dest_lat: number(row.dest_lat),
      dest_lng: number(row.dest_lng),
    })),
    featured_article: isRecord(article) ? texts(article, 'tag', 'title', 'subtitle', 'image', 'cta', 'url') : undefined,
    promotions: rows(feed.promotions).map((row) => ({
      ...texts(row, 'key', 'url', 'image', 'tint', 'title', 'sub', 'cta'),
      glyph: number(row.glyph),
    })),
  };
}

function texts<Name extends string>(row: Row, ...names: Name[]) {
  return Object.fromEntries(names.map((name) => [name, text(row[name])])) as Record<Name, string>;
}
