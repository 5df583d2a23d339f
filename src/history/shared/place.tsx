import type { StyleProp, TextStyle } from 'react-native';

import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { useTones } from '@/kit';

/** "Rue 4 | Akwa > Douala" as "Rue 4 • Akwa • Douala"; "---" for no place. */
export const placeText = (raw: string | undefined) =>
  (raw ?? '')
    .split(/[|>]+/)
    .map((part) => part.trim())
    .filter(Boolean)
    .join(' • ') || '---';

/** A place on one line. */
export function Place({ raw, style }: { raw: string | undefined; style?: StyleProp<TextStyle> }) {
  const { colors } = useTones();
  return <FormattedLoc text={placeText(raw)} color={colors} numberOfLines={1} style={style} />;
}
