import { useState } from 'react';

import { useLoad } from '@/core/state/load';

/**
 * What a picker offers: read when it first opens, and kept while it is closed. A further opening reads it again, "always"
 * or only after it has "failed". Nothing else does: what comes may select the whole fleet.
 */
export function usePickerLoad<T>(visible: boolean, key: string, again: 'always' | 'failed', load: () => Promise<T>) {
  const [shown, setShown] = useState<{ key?: string; visible: boolean }>({ visible: false });
  const loaded = useLoad(visible || shown.key === key ? key : null, load, { once: true });
  if (visible !== shown.visible || (visible && shown.key !== key)) {
    setShown({ key: visible ? key : shown.key, visible });
    if (visible && shown.key === key && (again === 'always' || loaded.failed)) loaded.reload();
  }
  return loaded;
}
