import { use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const NONE = { top: 0, bottom: 0, left: 0, right: 0 };

/** The room that the system's bars take. Apart from the other insets, which know the tabs that a guest never sees. */
export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE;
