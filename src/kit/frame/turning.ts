import { useEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { OrientationModule } from '@/platform/orientation';

let turnable = 0;

/** Lets the phone be turned while this is shown, unless told not to. Screens overlap: the last one to close locks it. */
export function useFreeOrientation(isFree = true) {
  useEffect(() => {
    if (!isFree) return;
    turnable += 1;
    OrientationModule?.unlock();
    return () => {
      turnable -= 1;
      if (!turnable) OrientationModule?.lockPortrait();
    };
  }, [isFree]);
}

/** The phone lies on its side, which asks for the picture alone. A desktop's window is wide without asking that. */
export function useSideways(): boolean {
  const { width, height } = useWindowDimensions();
  return OrientationModule !== undefined && width > height;
}
