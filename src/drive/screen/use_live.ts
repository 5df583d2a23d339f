import { useSyncExternalStore } from 'react';

import { useInView } from '@/core/navigation/in_view';
import type { Store } from '@/core/state/store';

const never = () => () => {};

/** A part of the drive. It changes each second, and the drive goes on behind other tabs, where nothing is drawn. */
export const useLive = <Value>(part: Pick<Store<Value>, 'get' | 'subscribe'>): Value =>
  useSyncExternalStore(useInView() ? part.subscribe : never, part.get);
