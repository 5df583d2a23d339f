import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Badge, ListRow, Text, TONES } from '@/kit';
import { SwipeRow, type RowAction } from '@/kit/lists/swipe_row';

import type { AdminVehicle } from '../socket/types';
import { nameOf, onOneLine } from './devices';
import { linkColor } from './server_state';

interface DeviceRowProps {
  device: AdminVehicle;
  onPress: () => void;
  onLocate: () => void;
  onReboot: () => void;
  onCommand: () => void;
  onDisconnect: () => void;
  onMore: () => void;
}

export function DeviceRow(props: DeviceRowProps) {
  const { device, onPress, onLocate, onReboot, onCommand, onDisconnect, onMore } = props;
  const { model, location, serial, port, lastcnt, lastupd, linked } = device;
  const t = useT();
  /** Only a device that is connected hears them. */
  const spoken: RowAction[] = [
    { label: 'Locate', glyph: 'location', color: '#0ea5e9', onPress: onLocate },
    { label: 'Reboot', glyph: 'power', color: TONES.amber, onPress: onReboot },
    { label: 'GPRS', glyph: 'xgprs', color: TONES.violet, onPress: onCommand },
    { label: 'Disconnect', glyph: 'cancel-circle', color: TONES.red, onPress: onDisconnect },
  ];
  const more: RowAction = { label: 'More', glyph: 'list', color: '#6b7280', onPress: onMore };
  return (
    <SwipeRow name={nameOf(device)} actions={linked ? [...spoken, more] : [more]} onPress={onPress}>
      <ListRow
        title={nameOf(device)}
        subtitle={onOneLine(model, location) || serial}
        left={<Badge dot color={linkColor(linked)} />}
        right={
          <View style={styles.connection}>
            {/* What the dot says, after the name that the row begins with. */}
            <View role="img" accessibilityLabel={t(linked ? 'Online' : 'Offline')} style={StyleSheet.absoluteFill} />
            {port ? (
              <Text variant="caption" weight="semibold" tone="quiet">
                :{port}
              </Text>
            ) : null}
            <Text variant="tiny" tone="quiet">
              {lastcnt || lastupd}
            </Text>
          </View>
        }
      />
    </SwipeRow>
  );
}

const styles = StyleSheet.create({ connection: { minWidth: 1, alignItems: 'flex-end', gap: 2 } });
