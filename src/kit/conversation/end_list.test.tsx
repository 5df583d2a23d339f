/*
 * Feeds scroll events to a streaming list and checks when its button back to the end appears.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';

import { show } from '../testing';
import { EndList } from './end_list';

const scrollTo = (y: number, height: number) =>
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
    nativeEvent: { contentOffset: { y }, contentSize: { height }, layoutMeasurement: { height: 500 } },
  });
const wayBack = () => screen.queryByRole('button', { name: 'To the latest message' });

test('a list leaves its end when the user does, not when tall rows come in', async () => {
  await show(<EndList streams items={[{ key: 1 }]} renderItem={() => <Text>row</Text>} />);
  scrollTo(500, 1000);
  scrollTo(500, 2000);
  expect(wayBack()).toBeNull();
  scrollTo(1500, 2000);
  // Moving up from 1500 leaves 2000 − 1400 − 500 = 100 below: past the 40 of a stream, though
  // short of the 240 of other lists.
  scrollTo(1400, 2000);
  expect(wayBack()).toBeTruthy();
  scrollTo(1500, 2000);
  expect(wayBack()).toBeNull();
});
