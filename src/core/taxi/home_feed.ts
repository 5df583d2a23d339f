import { fields, flag, ifRecord, listOf, number, record, text } from '../server/read';
import type { Glyph } from '../theme/icon';

export type FeedSuggestion = ReturnType<typeof readSuggestion>;
const readSuggestion = fields({
  key: text,
  icon: text,
  title: text,
  subtitle: text,
  /** "ride_shortcut" (to a destination), "action" or "promo" (with a code). */
  type: text,
  dest_lat: number,
  dest_lng: number,
  dest_name: text,
  action: text,
  promo_code: text,
});

export type FeedPromotion = ReturnType<typeof readPromotion>;
const readPromotion = fields({
  key: text,
  url: text,
  image: text,
  tint: text,
  /** Code point of the icon font, for a card without a picture. */
  glyph: (value): Glyph => number(value),
  title: text,
  sub: text,
  cta: text,
});

export type FeedArticle = ReturnType<typeof readArticle>;
const readArticle = fields({ tag: text, title: text, subtitle: text, image: text, cta: text, url: text });

/** What the taxi service has for the user's home screen. A text that it doesn't give is empty. */
export type HomeFeed = ReturnType<typeof readFeed>;
const readFeed = fields({
  greeting_emoji: text,
  greeting: text,
  day_label: text,
  user_name: text,
  user_first_name: text,
  active_ride: ifRecord(fields({ status_label: text, dropoff_address: text })),
  last_ride_to_rate: ifRecord(fields({ id: text })),
  suggestions: listOf(readSuggestion),
  featured_article: ifRecord(readArticle),
  promotions: listOf(readPromotion),
});

/** Null for a reply that isn't a success. */
export const readHomeFeed = (reply: unknown) => (flag(record(reply).success) ? readFeed(reply) : null);
