import { useEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { OrientationModule } from '@/platform/orientation';

let turnable = 0;

/** Lets the phone be turned while this screen is open. Camera screens overlap: the last one to close locks it. */
export function useFreeOrientation() {
  useEffect(() => {
    turnable += 1;
    OrientationModule?.unlock();
    return () => {
      turnable -= 1;
      if (!turnable) OrientationModule?.lockPortrait();
    };
  }, []);
}

/** The phone lies on its side, which asks for the picture alone. A desktop's window is wide without asking that. */
export function useSideways(): boolean {
  const { width, height } = useWindowDimensions();
  return OrientationModule !== undefined && width > height;
}
