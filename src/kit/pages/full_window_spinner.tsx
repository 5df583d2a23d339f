/*
 * Fills the space it is given with the theme's background and a loading sign, in `color` when that
 * is passed.
 */
import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/theme/theme';

import { Loading } from '../states/states';

export function FullWindowSpinner({ color }: { color?: string }) {
  return (
    <View style={[styles.window, { backgroundColor: useColors().background }]}>
      <Loading accent={color} />
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
