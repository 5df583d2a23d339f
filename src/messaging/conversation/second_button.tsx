import { useState, type ComponentProps } from 'react';

import { IconButton } from '@/kit';

/** The second tap of a double tap comes within this. */
const DOUBLE_TAP = 500;

/** A button that takes the place of one just pressed. What remains of that press is not meant for it. */
export function SecondButton({ onPress, ...button }: ComponentProps<typeof IconButton>) {
  const [since] = useState(Date.now);
  return <IconButton {...button} onPress={() => void (Date.now() - since >= DOUBLE_TAP && onPress?.())} />;
}
