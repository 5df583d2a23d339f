import type { Translate } from '@/core/i18n';
import type { SessionUser } from '@/core/session/session';
import type { FeedSuggestion, HomeFeed } from '@/core/taxi/taxi_api';

import type { TaxiOptions } from './taxi_app';

/** The service knows an account's owner by first name; a sub-user is greeted by the name they signed in with. */
export function displayName(user: Pick<SessionUser, 'subid' | 'username'>, feed: HomeFeed | undefined) {
  const { user_name: name = '', user_first_name: firstName = '' } = feed ?? {};
  return user.subid > 0 ? user.username || name || firstName : firstName || name || user.username;
}

interface Notice {
  title: string;
  message: string;
  icon?: string;
}

/** What a press on a suggestion does: a screen of the taxi application, or something to read. */
export function suggestionAction(chip: FeedSuggestion, t: Translate): { taxi: TaxiOptions } | { notice: Notice } {
  if (chip.type === 'ride_shortcut' && chip.dest_lat && chip.dest_lng) {
    return { taxi: { screen: 'search', destLat: chip.dest_lat, destLng: chip.dest_lng, destName: chip.dest_name } };
  }
  if (chip.type === 'action' && chip.action === 'open_preferences_referral') return { taxi: { screen: 'preferences' } };
  if (chip.type === 'promo' && chip.promo_code) {
    const message = `${t('Code')} "${chip.promo_code}" ${chip.subtitle}`;
    return { notice: { title: t('Promo code'), message, icon: '🎁' } };
  }
  return { notice: { title: chip.title, message: chip.subtitle } };
}
