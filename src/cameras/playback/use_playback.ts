import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';

import { PlaybackController } from './controller';
import type { Recordings } from './recordings';

/** The controller of one screen and one vehicle. It is told what the screen learns, and when the screen is covered. */
export function usePlayback(vindex: number, imei: string, channelCount: number, recordings: Recordings) {
  const navigation = use(NavigationContext);
  const [controller] = useState(() => new PlaybackController(vindex));
  useEffect(() => controller.open(), [controller]);
  useEffect(() => navigation?.addListener('blur', () => controller.leave()), [controller, navigation]);
  useEffect(() => controller.setUnit({ imei, channelCount }), [controller, imei, channelCount]);
  useEffect(() => controller.setRecordings(recordings), [controller, recordings]);
  return controller;
}
