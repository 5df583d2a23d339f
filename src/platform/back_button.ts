/*
 * Passes on Android's back button; a subscriber that returns true keeps the press from the earlier
 * ones.
 */
import { BackHandler } from 'react-native';

import type { BackButton } from './back_button.types';

export const backButton: BackButton = {
  subscribe(press) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', press);
    return () => subscription.remove();
  },
};
