import { readHomeFeed, type FeedSuggestion } from '@/core/taxi/home_feed';
import { english } from '@/i18n/translator';

import { displayName, suggestionAction } from './feed_rules';

test.each([
  [{ subid: -1, username: 'acme' }, { user_name: 'Ann Lee', user_first_name: 'Ann' }, 'Ann'],
  [{ subid: 0, username: 'acme' }, { user_name: 'Ann Lee' }, 'Ann Lee'],
  [{ subid: 7, username: 'Assistant' }, { user_first_name: 'Ann' }, 'Assistant'],
  [{ subid: 7, username: '' }, { user_name: 'Ann Lee', user_first_name: 'Ann' }, 'Ann Lee'],
  [{ subid: -1, username: 'acme' }, undefined, 'acme'],
])('%j with the feed %j is greeted as %s', (user, feed, name) => {
  expect(displayName(user, feed && readHomeFeed({ success: true, ...feed })!)).toBe(name);
});

const ride = { type: 'ride_shortcut', dest_lat: 4, dest_lng: 9, dest_name: 'Port' };
const plain = { notice: { title: 'A title', message: 'and more' } };

test.each<[Partial<FeedSuggestion>, ReturnType<typeof suggestionAction>]>([
  [ride, { taxi: { screen: 'search', destLat: 4, destLng: 9, destName: 'Port' } }],
  [{ ...ride, dest_lat: 0 }, plain],
  [{ type: 'action', action: 'open_preferences_referral' }, { taxi: { screen: 'preferences' } }],
  [{ type: 'action', action: 'unheard of' }, plain],
  [{ type: 'promo' }, plain],
  [{ type: 'news', promo_code: 'X1' }, plain],
  [{ type: 'promo', promo_code: 'X1' }, { notice: { title: 'Promo code', message: 'Code "X1" and more', icon: '🎁' } }],
])('a press on the suggestion %j', (fields, action) => {
  const [chip] = readHomeFeed({
    success: true,
    suggestions: [{ title: 'A title', subtitle: 'and more', ...fields }],
  })!.suggestions;
  expect(suggestionAction(chip!, english)).toEqual(action);
});
