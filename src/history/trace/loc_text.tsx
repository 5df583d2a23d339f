import { parseLoc } from '@/fleet/shared/formatted_loc';
import { InnerText, Text } from '@/kit/look/text';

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
    <Text numberOfLines={1} variant="tiny" weight="bold" color={color.text ?? '#000'}>
      {distance ? (
        <InnerText variant="micro" color={color.textTertiary}>
          {distance}{' '}
        </InnerText>
      ) : null}
      {location}
      {zone ? (
        <InnerText variant="micro" color={color.primary}>
          {' '}
          {zone}
        </InnerText>
      ) : null}
    </Text>
  );
}
