import type { ComponentProps } from 'react';

import { useLateTaps } from '@/core/state/late_taps';
import { IconButton } from '@/kit';

/** A button that takes the place of one just pressed. */
export function SecondButton({ onPress, ...button }: ComponentProps<typeof IconButton> & { onPress: () => void }) {
  const tap = useLateTaps();
  return <IconButton {...button} onPress={() => tap(onPress)} />;
}
