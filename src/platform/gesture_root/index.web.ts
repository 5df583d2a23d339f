import '../browser/busy_lists';
import '../browser/space_key';

/** A browser hands out touches by itself, so that start-up needs no library for them. */
export { View as GestureRoot } from 'react-native';
