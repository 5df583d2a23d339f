import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { tokenStorage } from '@/core/server/credentials';
import { Refused } from '@/core/server/replies';
import { NothingSent, RequestFailed } from '@/core/server/wire';
import { firstRead } from '@/core/state/soon';
import { useWrite, type Agree, type WriteOptions } from '@/core/state/write';
import { signedIn, useDemoServer } from '@/core/testing';

import { Button, Editor } from '.';
import { fakeNavigation, show, wait } from './testing';

useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A screen with one button, whose writes end when the test says so. */
async function open(options: WriteOptions<string>) {
  const sent: { answer(result: string): void; fail(failure: Error): void }[] = [];
  const place = fakeNavigation();
  function Form() {
    const { write } = useWrite();
    const work = () => new Promise<string>((answer, fail) => sent.push({ answer, fail }));
    return <Button title="Store" onPress={() => write(work, options)} />;
  }
  await show(
    <place.Provider>
      <Form />
    </place.Provider>,
  );
  return { sent, ...place };
}

async function press(name: string) {
  await wait(500);
  fireEvent.press(screen.getByRole('button', { name }));
  await wait(500);
}

test('presses while it runs, and while the screen is being left, send nothing; it goes back once', async () => {
  const done = jest.fn();
  const { sent, navigation } = await open({ done, back: true });
  await press('Store');
  await press('Store');
  sent[0]!.answer('12');
  await press('Store');
  expect([sent.length, done.mock.calls, navigation.goBack.mock.calls.length]).toEqual([1, [['12']], 1]);
});

test.each([
  [new Refused('_REC_EXISTS_'), 'This group already exists'],
  [new Refused('_NO_RIGHT_'), 'Permission denied'],
  [new Refused('_SQL_ERROR_'), 'Could not save'],
  [new Refused('Quota reached'), 'Quota reached'],
  [new RequestFailed('Connection error'), /it may have been done/],
  [new NothingSent(), 'Connection error'],
])('%s is told as "%s", and the screen stays for another try', async (failure, words) => {
  const { sent, navigation } = await open({ reasons: { EXISTS: 'This group already exists' }, back: true });
  await press('Store');
  sent[0]!.fail(failure);
  await wait(0);
  expect(screen.getByText(words)).toBeTruthy();
  await press('OK');
  await press('Store');
  expect([sent.length, navigation.goBack.mock.calls.length]).toEqual([2, 0]);
});

test('only a yes sends, and only while the screen is in front', async () => {
  const { sent, setFocused } = await open({ ask: { title: 'Sure?', accept: 'Yes' } });
  await press('Store');
  await press('Cancel');
  await press('Store');
  act(() => setFocused(false));
  await press('Yes');
  expect(sent).toHaveLength(0);
  act(() => setFocused(true));
  await press('Store');
  await press('Yes');
  expect(sent).toHaveLength(1);
});

test('a question in the middle of a write: no ends it without a word; after a yes all is read anew', async () => {
  const place = fakeNavigation();
  const stored = { balance: 10 };
  const send = jest.fn();
  const ended = jest.fn();
  function Form() {
    const { write, busy } = useWrite();
    const work = async (agree: Agree) => {
      const { balance } = stored;
      await agree({ title: 'It has changed', text: String(balance), accept: 'Save it all the same' });
      send(balance);
    };
    return <Button title="Store" loading={busy} onPress={() => write(work, { ended })} />;
  }
  await show(
    <place.Provider>
      <Form />
    </place.Provider>,
  );
  await press('Store');
  await press('Cancel');
  expect([send.mock.calls, ended.mock.calls]).toEqual([[], []]);
  await press('Store');
  stored.balance = 20;
  await press('Save it all the same');
  expect(send).not.toHaveBeenCalled();
  await press('Save it all the same');
  expect(send.mock.calls).toEqual([[20]]);
  expect(ended).toHaveBeenCalledTimes(1);
  expect(screen.queryByRole('button', { name: 'OK' })).toBeNull();
});

test('what was begun for one account is not sent for the next, and that is told', async () => {
  const send = jest.fn();
  let answer = () => {};
  function Form() {
    const { write } = useWrite();
    const work = () => firstRead(new Promise<void>((read) => (answer = read))).then(send);
    return <Button title="Store" onPress={() => write(work, { about: 'Ward 12' })} />;
  }
  const SignedIn = signedIn({ company: 'Clinic' });
  await show(
    <SignedIn>
      <Form />
    </SignedIn>,
  );
  await press('Store');
  act(() => tokenStorage.updateCache({ token: 'B', accountId: 2, subId: 0 }));
  answer();
  await wait(0);
  expect(screen.getByText('Not saved')).toBeTruthy();
  expect(screen.getByText('Clinic\nWard 12')).toBeTruthy();
  expect(send).not.toHaveBeenCalled();
});

test('who leaves a form that is being saved is told so; the question goes with the save', async () => {
  const close = jest.fn();
  let setSaving = (_: boolean) => {};
  function Form() {
    const [saving, set] = useState(true);
    setSaving = set;
    return (
      <Editor title="Ward" changed saving={saving} onClose={close}>
        {null}
      </Editor>
    );
  }
  await show(<Form />);
  await press('Back');
  expect(screen.getByText('Still being saved')).toBeTruthy();
  await press('Wait');
  expect(close).not.toHaveBeenCalled();
  await press('Back');
  act(() => setSaving(false));
  await wait(500);
  expect(screen.queryByText('Still being saved')).toBeNull();
  act(() => setSaving(true));
  await press('Back');
  await press('Leave');
  expect(close).toHaveBeenCalledTimes(1);
});

test('an outcome that finds the user elsewhere says what it is about, and takes them nowhere', async () => {
  const { sent, navigation, setFocused } = await open({ about: 'LT 1', tell: { title: 'Saved' }, back: true });
  await press('Store');
  act(() => setFocused(false));
  sent[0]!.answer('');
  await wait(0);
  expect(screen.getByText('LT 1')).toBeTruthy();
  await press('OK');
  expect(navigation.goBack).not.toHaveBeenCalled();
});

test('after a change of account a success says and does nothing, and a refusal names the account', async () => {
  const ended = jest.fn();
  const { sent } = await open({ ended, about: 'Ward 12', tell: { title: 'Saved' } });
  await press('Store');
  await press('Store');
  act(() => tokenStorage.updateCache({ token: 'B', accountId: 2, subId: 0 }));
  sent[0]!.answer('');
  await wait(0);
  expect(screen.queryByRole('button', { name: 'OK' })).toBeNull();
  await press('Store');
  act(() => tokenStorage.updateCache({ token: 'C', accountId: 3, subId: 0 }));
  sent[1]!.fail(new Refused('Quota reached'));
  await wait(0);
  expect(screen.getByText('Ward 12\nQuota reached')).toBeTruthy();
  expect(ended).not.toHaveBeenCalled();
});
