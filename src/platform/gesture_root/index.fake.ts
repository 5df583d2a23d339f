/** Tests have no gestures to hand out. */
export { View as GestureRoot } from 'react-native';
