/*
 * Lists the abilities of a vehicle's tracker and reads its fuel sensor on request. The abilities
 * are loaded by the parent and passed in, while the reading is asked for here with a press and
 * kept in local state, so it lasts only as long as the mounted block.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { text, type Row } from '@/core/server/read';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Block, Button, InfoRow, Text, UI_GLYPHS, useTones } from '@/kit';

import { getSensorValue } from '../api/vehicle_config';

interface TrackerBlockProps {
  vindex: number;
  /** The vehicle's. */
  name: string;
  /** Empty while the vehicle is not connected. */
  abilities: Loaded<Row>;
}

/** What the vehicle's tracker says of itself, and of its fuel sensor when asked. Drawn anew for each vehicle. */
export function TrackerBlock({ vindex, name, abilities }: TrackerBlockProps) {
  const t = useT();
  const { tint } = useTones();
  // Null means that there is nothing to show, so an answer of null draws no line either.
  const [reading, setReading] = useState<unknown>(null);
  const { write, busy } = useWrite();
  // Without data this is empty, and the block says whether it is loading or unknown. An ability
  // such as `fuel_sensor` is looked up for translation as 'fuel sensor'.
  const known = Object.entries(abilities.data ?? {});

  // The reading changes only through `done`, so the former one stays on show until then.
  const read = () =>
    write(() => getSensorValue(vindex), {
      about: name,
      title: t('Vehicle config'),
      refused: 'Failed',
      unreachable: 'Cannot contact server.',
      done: setReading,
    });
  return (
    <Block title={t('What the tracker can do')}>
      {known.length > 0 ? (
        <View>
          {known.map(([ability, value]) => (
            <InfoRow key={ability} name={t(ability.replaceAll('_', ' '))} value={inText(value)} />
          ))}
        </View>
      ) : (
        <Text variant="caption" tone="quiet">
          {t(abilities.loading ? 'Loading...' : 'Unknown: the vehicle is not connected to this server.')}
        </Text>
      )}
      <Button
        title={t('Read the sensor now')}
        variant="secondary"
        icon={<Icon glyph={UI_GLYPHS.refresh} size={16} color={tint} />}
        busy={busy}
        onPress={read}
      />
      {reading !== null && (
        <Text selectable numberOfLines={4} variant="small" accessibilityLiveRegion="polite">
          {inText(reading)}
        </Text>
      )}
    </Block>
  );
}

/**
 * `typeof null` is 'object' as well, hence the second check: null goes to `text`, not to JSON.
 */
const inText = (value: unknown) => (typeof value === 'object' && value !== null ? JSON.stringify(value) : text(value));
