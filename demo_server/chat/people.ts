/*
 * Builds the chat's directory of people from the world's accounts, with one entry for the account
 * itself and one for each sub-user. The string that `keyOf` makes ties the chat together:
 * sessions, conversations and group members are matched by it.
 */
import type { Session } from '../sessions';
import { subId } from '../sessions';
import { OPERATOR } from '../world/accounts';
import { perWorld } from '../world/kept';
import { firstNames, lastNames } from '../world/people_names';
import { pick } from '../world/random';

/** A user of the platform, as the chat knows them. */
export interface Person {
  /** "account:sub-user" */
  key: string;
  userid: number;
  subuserid: number;
  username: string;
  cmpname: string;
  country: string;
  partner: boolean;
}

/**
 * One person must give one string, whether the parts come as numbers or text: `'100'` and `'08'`
 * give `100:8`. A part that is not a number becomes 0, and so does a negative sub-user, which
 * stands for the account itself.
 */
export const keyOf = (userid: number | string, subuserid: number | string) =>
  `${Number(userid) || 0}:${Math.max(0, Number(subuserid) || 0)}`;
export const personKey = (session: Session) => keyOf(session.account.id, subId(session));

/** Everybody who has an account, by their key. */
export const peopleOf = perWorld((world) => {
  const people = world.accounts.flatMap((account): Person[] => {
    const company = { userid: account.id, cmpname: account.company, country: 'CM', partner: account.partner };
    const owner =
      account.id === OPERATOR ? 'Support' : `${pick(firstNames, account.id, 5)} ${pick(lastNames, account.id, 6)}`;
    return [
      { ...company, key: keyOf(account.id, 0), subuserid: 0, username: owner },
      ...account.subUsers.map(({ id, name }) => ({
        ...company,
        key: keyOf(account.id, id),
        subuserid: id,
        username: name,
      })),
    ];
  });
  // An account with an empty company name drops out together with its sub-users, since they carry
  // the same `cmpname`.
  return new Map(people.filter(({ cmpname }) => cmpname).map((person) => [person.key, person]));
});
