import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { networkStatus } from '@/core/server/network_status';
import { RequestFailed } from '@/core/server/wire';
import { noteChange, useOpenForm } from '@/core/state/fresh';
import { useLoad } from '@/core/state/load';
import { usePages, type PageAsked } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { appState } from '@/platform/app_state/index.fake';
import { network } from '@/platform/network/index.fake';

import { fakeNavigation, wait } from './testing';

const MINUTE = 60_000;

beforeEach(() => jest.useFakeTimers({ now: new Date('2027-01-05T12:00:00') }));
afterEach(() => jest.useRealTimers());

function Form() {
  useOpenForm();
  return null;
}

/** A page whose readings count up; those that `lost` names bring no answer. */
async function opened({ once = false, withForm = false, lost = [] as number[] } = {}) {
  const { Provider, setFocused } = fakeNavigation();
  const asked: string[] = [];
  const read = async () => {
    asked.push(new Date().toTimeString().slice(0, 5));
    const reading = asked.length;
    await new Promise((done) => setTimeout(done, 100));
    if (lost.includes(reading)) throw new RequestFailed('lost');
    return reading;
  };
  const seen: string[] = [];
  const use = () => {
    const { data = '', loading, failed } = useLoad('list', read, { once });
    const shown = `${data}${loading ? ' …' : ''}${failed ? ' old' : ''}`;
    if (seen.at(-1) !== shown) seen.push(shown);
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider>
      {withForm && <Form />}
      {children}
    </Provider>
  );
  renderHook(use, { wrapper });
  await wait(100);
  return { asked, seen, setFocused };
}

const away = async (ms: number) => {
  act(() => appState.change('background'));
  jest.setSystemTime(Date.now() + ms);
  act(() => appState.change('active'));
  await wait(200);
};

test.each([
  { name: 'a glance at another window', ms: 30_000, seen: ['1'] },
  { name: 'a break', ms: 2 * MINUTE, seen: ['1', '2'] },
  { name: 'a clock that was put back', ms: -MINUTE, seen: ['1', '2'] },
  { name: 'a break, where it is read once', ms: 60 * MINUTE, once: true, seen: ['1'] },
  { name: 'a break, below an open form', ms: 60 * MINUTE, withForm: true, seen: ['1'] },
  { name: 'a break, on a bad line', ms: 2 * MINUTE, lost: [2], seen: ['1'] },
  { name: 'a night, on a bad line', ms: 600 * MINUTE, lost: [2], seen: ['1', '1 old'] },
])('after $name there shows $seen', async ({ ms, seen, ...options }) => {
  const page = await opened(options);
  await away(ms);
  expect(page.seen).toEqual([' …', ...seen]);
});

test('who stays sees it read again now and then, and soon after a loss; below another page it rests', async () => {
  const { asked, setFocused } = await opened({ lost: [2] });
  await wait(8 * MINUTE);
  act(() => setFocused(false));
  await wait(60 * MINUTE);
  act(() => setFocused(true));
  await wait(200);
  expect(asked).toEqual(['12:00', '12:05', '12:06', '13:08']);
});

test('a list that could not be read after a change says so, and is read again with the network', async () => {
  const { Provider, setFocused } = fakeNavigation();
  let isLost = false;
  const read = jest.fn(async () => {
    if (isLost) throw new RequestFailed('lost');
  });
  const use = () => {
    const loaded = useLoad('list', read);
    useReloadOnFocus(loaded);
    return loaded.failed;
  };
  const { result } = renderHook(use, { wrapper: Provider });
  await wait(1);
  const elsewhere = async (work?: () => void) => {
    act(() => setFocused(false));
    await wait(2 * MINUTE);
    work?.();
    act(() => setFocused(true));
    await wait(1);
  };
  isLost = true;
  await elsewhere();
  expect(result.current).toBeUndefined();
  await elsewhere(noteChange);
  expect(result.current).toBeTruthy();

  networkStatus.start();
  network.report({ connected: false, internetReachable: false });
  isLost = false;
  act(() => network.report({ connected: true, internetReachable: true }));
  await wait(1);
  expect(result.current).toBeUndefined();
  expect(read).toHaveBeenCalledTimes(4);
  networkStatus.stop();
});

test('a list that was scrolled far down keeps its place, and the line free', async () => {
  const read = jest.fn(async ({ start }: PageAsked) => ({ rows: [start, start + 1] }));
  const { result } = renderHook(() => usePages('list', read, { size: 2 }));
  for (const pages of [2, 3]) {
    await wait(1);
    await act(async () => result.current.loadMore());
    await away(60 * MINUTE);
    expect(read).toHaveBeenCalledTimes(pages === 2 ? 4 : 5);
  }
});
