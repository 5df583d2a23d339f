/*
 * Holds the back-office details of each customer and settles who may use a login name. A profile
 * is made up from the client on first request and kept for that world; from then on it changes
 * only when the editor stores a new one. Profiles are keyed by the client object, so a client must
 * be changed in place to keep its profile.
 */
import { findUser } from '../../sessions';
import { city } from '../../world/city';
import { clientsOf, type Client } from '../../world/clients';
import { perWorld } from '../../world/kept';
import { chance, pick } from '../../world/random';
import type { World } from '../../world/world';

/** What only the back office knows of a customer. */
export interface Profile {
  /** What it signs in with. */
  identifier: string;
  /**
   * The keys come from the list below, which the editor also uses to read its form. A name added
   * there must be filled in makeProfile too.
   */
  texts: Record<(typeof TEXTS)[number], string>;
  /**
   * Each is 0 or 1.
   */
  switches: Record<(typeof SWITCHES)[number], number>;
  autoLock: number;
  /** Percent. */
  discount: number;
  /** Sub-users of the account that bills it. */
  managers: readonly string[];
}

/**
 * The const assertions keep the literal names, from which the Profile type is derived.
 */
export const TEXTS = [
  ...(['proftel', 'cmpadress1', 'cmptown', 'cmpzip', 'lang', 'cmpemail', 'cmptel1'] as const),
  ...(['billing_contact', 'billing_email', 'billing_phone'] as const),
] as const;

export const SWITCHES = [
  ...(['oversea', 'auto_billing_validation', 'bill_autosign'] as const),
  ...(['sms_bill', 'email_bill', 'whatsapp_bill', 'sms_location'] as const),
] as const;

const profiles = perWorld(() => new Map<Client, Profile>());

export function profileOf(world: World, client: Client): Profile {
  const all = profiles(world);
  let profile = all.get(client);
  // Once made it is not refreshed, so a later change of the client's email does not reach the
  // billing address here.
  if (!profile) all.set(client, (profile = makeProfile(world, client)));
  return profile;
}

/**
 * Replaces the whole profile; nothing of the former one is merged in.
 */
export const setProfile = (world: World, client: Client, profile: Profile) => profiles(world).set(client, profile);

export const accountOf = ({ accounts }: World, { id }: Client) => accounts.find((account) => account.id === id);

/** Whoever is there first keeps the name, be it a sub-user. */
export function isTaken(world: World, identifier: string, by?: Client) {
  const user = findUser(world, identifier);
  // A customer may keep his own main login. A sub-user's login is taken even for the account it
  // belongs to.
  if (user) return user.account.id !== by?.id || user.user !== undefined;
  // Names nobody signs in with yet are reserved as well: "client1002" is free for customer 1002
  // alone.
  return clientsOf(world).some((one) => one !== by && usualName(one) === identifier);
}

const usualName = ({ id }: Client) => `client${id}`;

function makeProfile(world: World, client: Client): Profile {
  const { corporate, email, id, partner, person, phone } = client;
  // Each drawn field passes a number of its own beside the id, so that no two share a draw.
  const street = `${1 + Math.floor(chance(id, 820) * 180)} ${pick(city.streets, id, 821).name}`;
  // A partner without an account here has no people, which leaves the managers empty.
  const people = world.accounts.find((account) => account.id === partner)?.subUsers ?? [];
  return {
    identifier: accountOf(world, client)?.user ?? usualName(client),
    texts: {
      proftel: '',
      cmpadress1: street,
      cmptown: city.name,
      cmpzip: '',
      lang: chance(id, 822) < 0.8 ? 'fr' : 'en',
      cmpemail: corporate ? email : '',
      cmptel1: corporate ? phone : '',
      billing_contact: corporate ? person : '',
      billing_email: corporate ? email : '',
      billing_phone: '',
    },
    switches: {
      oversea: 0,
      auto_billing_validation: Number(chance(id, 823) < 0.6),
      bill_autosign: 1,
      sms_bill: Number(!email),
      email_bill: Number(email !== ''),
      whatsapp_bill: Number(chance(id, 824) < 0.3),
      sms_location: Number(!corporate && chance(id, 825) < 0.2),
    },
    autoLock: 45,
    discount: chance(id, 826) < 0.1 ? 5 : 0,
    managers: people.filter((_, place) => chance(id, 827, place) < 0.4).map((user) => String(user.id)),
  };
}
