import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** While active, the system's back button does this in place of leaving the screen. */
export function useBack(active: boolean, goBack: () => void) {
  const back = useEffectEvent(goBack);
  useEffect(() => {
    if (!active) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      back();
      return true;
    });
    return () => subscription.remove();
  }, [active]);
}
