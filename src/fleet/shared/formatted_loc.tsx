import type { StyleProp, TextStyle } from 'react-native';

import type { ThemeColors } from '@/core/theme/theme';
import { InnerText, Text, TONES, useTones } from '@/kit';

export interface PlaceParts {
  /** From the place to the vehicle, as "350m" or "1.2km". */
  distance?: string;
  location: string;
  zone?: string;
}

/** Takes apart the server's "[350m] Rue X [=] Depot 4". */
export function parseLoc(text: string | undefined): PlaceParts {
  if (!text) return { location: '---' };
  const distance = /^\[(\d+(?:\.\d+)?k?m)\]\s*/.exec(text);
  const [location, zone] = text
    .slice(distance?.[0].length ?? 0)
    .split('[=]')
    .map((part) => part.trim());
  return { distance: distance?.[1], location: location || '---', zone: zone || undefined };
}

interface FormattedLocProps {
  /** An address as the server sends it. */
  text?: string;
  color: ThemeColors;
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
}

/** An address with its distance and its zone set apart. */
export function FormattedLoc({ text, color, style, numberOfLines = 2 }: FormattedLocProps) {
  const { ink } = useTones();
  const { distance, location, zone } = parseLoc(text);
  return (
    <Text numberOfLines={numberOfLines} variant="small" color={color.text} style={style}>
      {distance ? (
        <InnerText variant="note" weight="bold" color={ink(TONES.green)}>
          {distance}{' '}
        </InnerText>
      ) : null}
      {location}
      {zone ? <InnerText color={ink(color.primary)}> {zone}</InnerText> : null}
    </Text>
  );
}
