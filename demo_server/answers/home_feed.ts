/*
 * Puts together the home screen's feed from the account, its language and the time of day.
 * Suggestions go to everybody, while the other parts are spread in only when their condition
 * holds, so their keys are otherwise absent. The greeting and the ride shortcuts come from two
 * helpers below.
 */
import type { Context } from '../context';
import { PARTNER } from '../world/accounts';
import { city } from '../world/city';

/**
 * The home screen's feed. Everybody gets suggestions; a member of the public has a ride to rate, a partner's client one
 * under way, news and promotions of the service's own.
 */
export function homeFeed({ account, user, now, session, origin }: Context) {
  // Covers "fr" as well as regional forms such as "fr-CA"; other languages get English.
  const french = session.language.startsWith('fr');
  const say = (english: string, inFrench: string) => (french ? inFrench : english);
  const name = user?.name ?? account.user;
  // The first landmark serves as work and the second as home, so the order of the city's places
  // matters.
  const [work, home] = city.places.filter(({ kind }) => kind === 'landmark');
  // A user under the account does not count as the client, even when the account belongs to the
  // partner.
  const isClient = account.partnerId === PARTNER && !user && account.id > 1000;
  return {
    success: true,
    ...greeting(now, french),
    user_name: name,
    user_first_name: name.charAt(0).toUpperCase() + name.slice(1),
    suggestions: [
      { key: 'work', icon: '🏢', title: say('To work', 'Au travail'), ...rideTo(work) },
      { key: 'home', icon: '🏠', title: say('Home', 'À la maison'), ...rideTo(home) },
      {
        key: 'promo',
        icon: '🎁',
        title: '-20 %',
        subtitle: say('on the next ride', 'sur la prochaine course'),
        type: 'promo',
        promo_code: 'DEMO20',
      },
      {
        key: 'referral',
        icon: '🤝',
        title: say('Invite a friend', 'Parrainer un ami'),
        subtitle: say('A free ride for both', 'Une course offerte à chacun'),
        type: 'action',
        action: 'open_preferences_referral',
      },
    ],
    ...(account.vehicles === 0 && { last_ride_to_rate: { id: 4711 } }),
    ...(isClient && {
      active_ride: {
        status_label: say('Your driver arrives in 4 min', 'Votre chauffeur arrive dans 4 min'),
        dropoff_address: work?.name,
      },
      featured_article: {
        tag: say('NEWS', 'ACTUALITÉ'),
        title: say('Rides to the airport, day and night', 'Vers l’aéroport, de jour comme de nuit'),
        subtitle: say('Book by the evening before.', 'Réservez au plus tard la veille au soir.'),
        cta: say('Read on', 'Lire la suite'),
        image: `${origin}/pictures/home/become-a-driver.jpg`,
        url: `${origin}/pages/airport`,
      },
      promotions: [
        {
          key: 'night',
          title: say('Night rides', 'Courses de nuit'),
          sub: say('10% less after 10 p.m.', '10 % de moins après 22 h'),
          cta: say('Discover', 'Découvrir'),
          tint: '#4338ca',
          glyph: 59147,
          url: `${origin}/pages/night`,
        },
        {
          key: 'parcels',
          title: say('Parcels', 'Colis'),
          sub: say('Across town within the hour', 'À travers la ville en une heure'),
          cta: say('Coming soon', 'Bientôt'),
          tint: '#0f766e',
          glyph: 59008,
        },
      ],
    }),
  };
}

function greeting(now: number, french: boolean) {
  const date = new Date(now);
  // The hour is read in the server's time zone, not the phone's.
  const hour = date.getHours();
  // Evening runs from 18:00 to 4:59. In English, 5 to 11 is morning and 12 to 17 afternoon; French
  // says "Bonjour" for both.
  const evening = hour >= 18 || hour < 5;
  const english = evening ? 'Good evening' : hour < 12 ? 'Good morning' : 'Good afternoon';
  return {
    greeting_emoji: evening ? '🌙' : '☀️',
    greeting: french ? (evening ? 'Bonsoir' : 'Bonjour') : english,
    day_label: date.toLocaleDateString(french ? 'fr-FR' : 'en-GB', { weekday: 'long', day: 'numeric', month: 'long' }),
  };
}

/**
 * The default steps in when a landmark is missing, so the shortcut then leads to the city's first
 * place. With no places at all, the fields are undefined instead of raising an error.
 */
const rideTo = (place = city.places[0]) => ({
  subtitle: place?.name,
  type: 'ride_shortcut',
  dest_lat: place?.at[0],
  dest_lng: place?.at[1],
  dest_name: place?.name,
});
