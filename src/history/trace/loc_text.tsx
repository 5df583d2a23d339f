import { Text } from 'react-native';

import { parseLoc } from '@/fleet/shared/formatted_loc';

interface LocTextProps {
  /** A place as the server writes it: "[120m] Rue Centrale [=] Zone Nord". */
  raw: string | undefined;
  /** `text` is black when left out, for the light cards that both themes have. */
  color: { text?: string; textTertiary: string; primary: string };
}

/** A place on one line, its distance and its zone set apart. */
export function LocText({ raw, color }: LocTextProps) {
  const { distance, location, zone } = parseLoc(raw);
  return (
    <Text numberOfLines={1} style={{ fontSize: 10, fontWeight: 'bold', color: color.text ?? '#000' }}>
      {distance ? <Text style={{ fontSize: 8, color: color.textTertiary }}>{distance} </Text> : null}
      {location}
      {zone ? <Text style={{ fontSize: 9, color: color.primary }}> {zone}</Text> : null}
    </Text>
  );
}
