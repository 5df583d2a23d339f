import { act, renderHook } from '@testing-library/react-native';

import { tokenStorage } from '../server/credentials';
import { RequestFailed } from '../server/wire';
import { signedIn } from '../testing';
import { whileCurrent, type LoadKey } from './current';
import { useForm } from './forms';
import { useLoad } from './load';

/** Requests whose answers the test gives, in whatever order. */
function requests() {
  const open: { key: LoadKey; answer(data: string): void; fail(): void }[] = [];
  const load = (key: LoadKey) =>
    new Promise<string>((answer, fail) => open.push({ key, answer, fail: () => fail(new RequestFailed('lost')) }));
  return { open, load };
}

const settle = (change: () => void) => act(async () => change());

test('the answer for an earlier key is dropped, whichever comes last', async () => {
  const { open, load } = requests();
  const { result, rerender } = renderHook(({ key }: { key: LoadKey }) => useLoad(key, () => load(key)), {
    initialProps: { key: 1 as LoadKey },
    wrapper: signedIn(),
  });
  rerender({ key: 2 });
  await settle(() => open[1]!.answer('two'));
  await settle(() => open[0]!.answer('one'));
  expect(result.current).toMatchObject({ data: 'two', loading: false });
  rerender({ key: 3 });
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  rerender({ key: 2 });
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  rerender({ key: null });
  expect([result.current.loading, open.length]).toEqual([false, 4]);
});

test('what is shown stays while it is read again, and when that fails', async () => {
  const { open, load } = requests();
  const { result } = renderHook(() => useLoad('fleet', () => load('fleet')), { wrapper: signedIn() });
  await settle(() => open[0]!.answer('first'));
  act(() => result.current.reload());
  expect(result.current).toMatchObject({ data: 'first', loading: true });
  await settle(() => open[1]!.fail());
  expect(result.current).toMatchObject({ data: 'first', loading: false, failed: new RequestFailed('lost') });
  act(() => result.current.reload());
  await settle(() => open[2]!.answer('second'));
  expect(result.current).toMatchObject({ data: 'second', failed: undefined });
});

test('an answer for the account that was left is dropped before the screen knows of the switch', async () => {
  const { open, load } = requests();
  tokenStorage.updateCache({ token: 'A', accountId: 1, subId: 0 });
  const { result } = renderHook(() => useLoad('fleet', () => load('fleet')), { wrapper: signedIn() });
  tokenStorage.updateCache({ token: 'B', accountId: 2, subId: 0 });
  await settle(() => open[0]!.answer('of account 1'));
  expect(result.current.data).toBeUndefined();
});

test('plain code asks whether account and key are still the same', () => {
  let vehicle = 1;
  tokenStorage.updateCache({ token: 'A', accountId: 1, subId: 0 });
  const [any, same] = [whileCurrent(), whileCurrent(() => vehicle)];
  expect([any(), same()]).toEqual([true, true]);
  vehicle = 2;
  expect([any(), same()]).toEqual([true, false]);
  vehicle = 1;
  tokenStorage.clearCache();
  expect([any(), same()]).toEqual([false, false]);
});

describe('a form', () => {
  const defaults = { lang: 'fr', zone: 1, stop: 5 };

  test('saves what was read or chosen, never a default', async () => {
    const row = { lang: 'de', zone: undefined };
    const { result } = renderHook(() => useForm('display', async () => row, defaults), { wrapper: signedIn() });
    await settle(() => undefined);
    expect(result.current).toMatchObject({ values: { lang: 'de', zone: 1, stop: 5 }, read: true, changed: false });
    act(() => {
      result.current.set('stop', 9);
      result.current.set('lang', 'de');
    });
    expect(result.current).toMatchObject({ toSave: { lang: 'de', stop: 9 }, changed: true });
    expect(result.current.toSave).not.toHaveProperty('zone');
    act(() => result.current.saved());
    expect(result.current).toMatchObject({ values: { stop: 9 }, changed: false });
  });

  test('keeps what is typed during a save', async () => {
    const { result } = renderHook(() => useForm('display', async () => ({ lang: 'de' }), defaults), {
      wrapper: signedIn(),
    });
    await settle(() => undefined);
    act(() => result.current.set('stop', 9));
    const { saved } = result.current;
    act(() => result.current.set('lang', 'en'));
    act(saved);
    expect(result.current).toMatchObject({
      values: { lang: 'en', stop: 9 },
      was: { lang: 'de', stop: 9 },
      changed: true,
    });
  });

  test('that could not be read has only the choices to save, and loses them with the key', async () => {
    const { result, rerender } = renderHook(
      ({ id }: { id: number }) => useForm(id, () => Promise.reject(new RequestFailed('lost')), defaults),
      { initialProps: { id: 1 }, wrapper: signedIn() },
    );
    await settle(() => undefined);
    act(() => result.current.set('zone', 3));
    expect(result.current).toMatchObject({ toSave: { zone: 3 }, read: false });
    rerender({ id: 2 });
    expect(result.current.toSave).toEqual({});
    await settle(() => undefined);
  });
});
