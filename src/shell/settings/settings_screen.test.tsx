import { fireEvent, screen } from '@testing-library/react-native';
import { createElement } from 'react';

import { subscribeToAlerts } from '@/core/dialogs/alert_requests';
import { ask } from '@/core/server/ask';
import { signedIn, useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { getLanguages } from './display_settings';
import { SettingsScreen } from './settings_screen';

const server = useDemoServer();
const alert = jest.fn();
async function open(params?: object) {
  await show(createElement(signedIn(), null, <SettingsScreen route={{ params } as never} navigation={{} as never} />));
  subscribeToAlerts(({ title, message }) => alert(title, message));
}

beforeEach(async () => {
  await server.signIn();
});

async function press(role: string, name: string | RegExp) {
  fireEvent.press(screen.getByRole(role as 'button', { name }));
  await settle();
}

test.each([
  [
    'a long row',
    [[7, 0.5, 2, 12, 'x', 1, 1, 'en', 3, 30, 4, 5, '1,22']],
    'id=7&engine=1&mode=2&zoom=12&lang=en&wall=3&wintype=4&menu=5&tzone=5&precision=0.5&stperiod=30&alarmlist=1,22',
  ],
  // It has neither time zone, search radius nor stop length: the defaults shown for them are nobody's choice.
  [
    'a short row',
    [[7, 2, 12, 'x', 1, 'en', 3, 4, 5, '']],
    'id=7&engine=1&mode=2&zoom=12&lang=en&wall=3&wintype=4&menu=5&tzone=5',
  ],
  ['a refusal', { success: false }, 'tzone=5'],
])('after %s, only what was read or chosen is saved', async (_, reply, saved) => {
  server.reply((request) => request.params.task === 'get', reply);
  await open();
  await press('tab', 'Display');
  await press('button', /^Time zone/);
  await press('radio', 'GMT+5');
  await press('button', 'Save');
  const fields = Object.entries(server.asked(({ params }) => params.task === 'update')[0]!.params);
  const own = fields.filter(([name]) => !/^(acc_|_rnd|frm|task)/.test(name));
  expect(own.map((pair) => pair.join('=')).join('&')).toBe(saved);
  expect(alert).toHaveBeenLastCalledWith('Success', 'Preferences saved');
});

test('after a save it shows what a colleague has chosen meanwhile, which can be changed back', async () => {
  await open();
  await press('tab', 'Display');
  const choose = async (field: RegExp, option: string) => {
    await press('button', field);
    await press('radio', option);
    await press('button', 'Save');
  };
  await ask({ frm: 'DisplaySettings', task: 'update', tzone: '2' });
  await choose(/^Report stops from/, '10 min');
  expect(screen.getByRole('button', { name: /^Time zone.*GMT\+2/ })).toBeTruthy();
  await choose(/^Time zone/, 'GMT+1');
  expect(server.asked('DisplaySettings/update').at(-1)?.params.tzone).toBe('1');
});

test.each([
  [['', 'secret', 'other'], 'Fill in all fields'],
  [['demo', 'short', ''], 'Passwords do not match'],
  [['demo', 'short', 'short'], 'Minimum 6 characters'],
  [['wrong', 'secret', 'secret'], 'Old password incorrect'],
  [['demo', 'secret', 'secret'], 'Password changed'],
])('a new password: %j, %s', async (typed, message) => {
  await open({ tab: 'security' });
  const fields = ['Old password', 'New password', 'Confirm'].map((label) => screen.getByLabelText(label));
  fields.forEach((field, place) => fireEvent.changeText(field, typed[place]));
  await press('button', 'Change password');
  expect(alert).toHaveBeenLastCalledWith(expect.any(String), message);
  const isDone = message === 'Password changed';
  expect(fields.map((field) => field.props.value)).toEqual(isDone ? ['', '', ''] : typed);
});

test.each([
  ["[['en','English'],['fr','Français']]", ['en English', 'fr Français']],
  [{ rows: [{ code: 'en', name: 'English' }, { code: 'fr' }] }, ['en English', 'fr ']],
  ["[['ci','Côte d'Ivoire']]", []],
])('reads the languages in %j', async (reply, languages) => {
  server.reply('GetLanguages', reply);
  expect((await getLanguages()).map(({ code, name }) => `${code} ${name}`)).toEqual(languages);
});
