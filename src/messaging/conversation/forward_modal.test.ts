/*
 * Checks which rows forwardTargets gives for a search, and in which order, with English texts.
 */
import { english } from '@/i18n/translator';

import type { ChatContact, ChatGroup } from '../chat/records';
import { forwardTargets } from './forward_modal';

const contact = (key: string, username: string, cmpname: string) =>
  ({ key, userid: Number(key.split(':')[0]), username, cmpname }) as ChatContact;
const group = (id: number, name: string) => ({ id, name }) as ChatGroup;

const contacts = Object.fromEntries(
  [contact('9:0', 'Awa', 'Njoya'), contact('7:2', '', 'Groupe Sanaga'), contact('5:0', '', '')].map((one) => [
    one.key,
    one,
  ]),
);
/**
 * Whole-number keys are listed in ascending order, so group 3 comes before group 12 in the
 * results.
 */
const groups = { 12: group(12, 'Alpha'), 3: group(3, 'Zulu') };

// ' GROUP' finds the groups by their second line and 7:2 by its company, whatever the case and the
// leading space.
test.each([
  ['', ['g:3', 'g:12', '9:0', '7:2', '5:0']],
  [' GROUP', ['g:3', 'g:12', '7:2']],
  ['njo', ['9:0']],
  ['#5', ['5:0']],
])('"%s" finds groups before contacts', (search, keys) => {
  expect(forwardTargets(groups, contacts, search, english).map(({ key }) => key)).toEqual(keys);
});
