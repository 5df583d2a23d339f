/*
 * Draws the head of an accessory's screen from a single IotInstance: its model, its state pill and
 * rows of facts. Category, link and identifier are left out when empty, while the vehicle's row is
 * drawn even without a name. Nothing is loaded or kept here, so what is shown is as fresh as the
 * instance passed in.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, InfoRow, Text, useTones } from '@/kit';

import type { IotInstance } from '../../api/accessories';
import { categoryColor, IOT_COLORS, IOT_GLYPHS, transportColor } from '../../kit';
import { StatePill } from '../state_pill';

/** What the accessory is, and whether it can be reached. */
export function Summary({ of }: { of: IotInstance }) {
  const t = useT();
  const { ink } = useTones();
  const { model, tag, category, main_transport, deviceid, simulated, connected } = of;
  // The warning needs both flags to be false: a simulated accessory goes without it even when it
  // is not connected.
  return (
    <Block
      title={model}
      sign={{ glyph: IOT_GLYPHS.object, color: categoryColor(category) }}
      marks={<StatePill of={of} />}
    >
      <View>
        <InfoRow label="Vehicle" value={tag} />
        {category ? <InfoRow label="Category" value={category} /> : null}
        {main_transport ? <InfoRow label="Link" value={main_transport} color={transportColor(main_transport)} /> : null}
        {deviceid ? <InfoRow label="Identifier" value={deviceid} /> : null}
      </View>
      {simulated || connected ? null : (
        <Text variant="caption" weight="semibold" color={ink(IOT_COLORS.warning)}>
          {t('This vehicle is not connected to this server: no command can be sent from here.')}
        </Text>
      )}
    </Block>
  );
}
