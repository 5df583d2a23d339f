import { useEffect, useEffectEvent } from 'react';

import { backButton } from '@/platform/back_button';

/** While active, the system's back button does this in place of leaving the screen. */
export function useBack(active: boolean, goBack: () => void) {
  const back = useEffectEvent(goBack);
  useEffect(() => {
    if (!active) return;
    return backButton.subscribe(() => {
      back();
      return true;
    });
  }, [active]);
}
