import { createStore, useStore } from '@/core/state/store';

type Work = 'adding' | 'sending';

/** By the report's uuid, so that whoever leaves the editor and comes back finds it as busy as it is. */
const works = createStore<Readonly<Record<string, Work | undefined>>>({});
export const useWorks = () => useStore(works);

export async function during(uuid: string, work: Work, act: () => Promise<void>) {
  const show = (shown?: Work) => works.set({ ...works.get(), [uuid]: shown });
  show(work);
  await act().finally(() => show());
}
