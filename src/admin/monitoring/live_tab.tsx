import { useDeferredValue, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { useLatestWhile } from '@/core/navigation/in_view';
import { Chip, Empty, List, SearchField, TextDialog, TONES, useTones } from '@/kit';
import { closeOpenRow } from '@/kit/lists/swipe_row';

import { adminSocket } from '../socket/admin_socket';
import type { AdminVehicle } from '../socket/types';
import { useConfirm, useLink } from '../socket/use_link';
import { DeviceRow } from './device_row';
import { findDevices, nameOf } from './devices';

interface Filter {
  search: string;
  onlyLinked: boolean;
}

interface LiveTabProps {
  /** It lives on behind the other tabs, and need not be drawn there. */
  isShown: boolean;
  devices: readonly AdminVehicle[];
  filter: Filter;
  onFilter: (filter: Filter) => void;
  refreshing: boolean;
  onRefresh: () => void;
  onOpen: (device: AdminVehicle) => void;
  onCommand: (device: AdminVehicle, command: string) => void;
  onMore: (device: AdminVehicle) => void;
}

/** The account's devices, and what can be done to one from its row. */
export function LiveTab(props: LiveTabProps) {
  const { isShown, filter, onFilter, refreshing, onRefresh, onOpen, onCommand, onMore } = props;
  // Several times a second some row changes: a finger on the list is answered first.
  const devices = useDeferredValue(useLatestWhile(isShown, props.devices));
  const wanted = useDeferredValue(filter);
  const t = useT();
  const whenLinked = useLink();
  const confirm = useConfirm();
  const { colors } = useTones();
  const [addressed, setAddressed] = useState<AdminVehicle>();
  useEffect(() => {
    if (!isShown) closeOpenRow();
  }, [isShown]);

  const ask = (device: AdminVehicle, title: TextKey, question: TextKey, act: (vindex: number) => void) =>
    whenLinked(() => confirm(t(title), `${nameOf(device)}\n${t(question)}`, () => act(device.vindex), t(title)));
  const reboot = (device: AdminVehicle) =>
    ask(device, 'Reboot device', 'Send reboot command to this device?', adminSocket.rebootDevice);
  const disconnect = (device: AdminVehicle) =>
    ask(device, 'Disconnect', 'Close the GPRS link for this device?', adminSocket.disconnectDevice);

  const renderDevice = (device: AdminVehicle) => (
    <DeviceRow
      device={device}
      onPress={() => onOpen(device)}
      onLocate={() => whenLinked(() => adminSocket.locate(device.vindex))}
      onReboot={() => reboot(device)}
      onCommand={() => setAddressed(device)}
      onDisconnect={() => disconnect(device)}
      onMore={() => onMore(device)}
    />
  );

  return (
    <>
      <View style={[styles.tools, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
        <View style={styles.search}>
          <SearchField
            value={filter.search}
            onChange={(search) => onFilter({ ...filter, search })}
            placeholder={t('Search plate, serial or owner…')}
          />
        </View>
        <Chip
          title={t('Online')}
          role="switch"
          color={TONES.green}
          chosen={filter.onlyLinked}
          onPress={() => onFilter({ ...filter, onlyLinked: !filter.onlyLinked })}
        />
      </View>
      <List
        data={findDevices(devices, wanted.search, wanted.onlyLinked)}
        keyOf={({ vindex }) => vindex}
        heavy
        first={10}
        renderItem={renderDevice}
        narrowedBy={`${wanted.search} ${wanted.onlyLinked}`}
        refreshing={refreshing}
        onRefresh={onRefresh}
        empty={<Empty searched={filter.search.trim()} glyph="mobile3" title={t('No connected device')} />}
      />
      {addressed && (
        <TextDialog
          title={`${t('Send over GPRS')} — ${nameOf(addressed)}`}
          placeholder={t('Type a command…')}
          accept={t('Send')}
          exact
          multiline
          onAccept={(command) =>
            whenLinked(() => {
              setAddressed(undefined);
              onCommand(addressed, command);
            })
          }
          onClose={() => setAddressed(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  tools: { flexDirection: 'row', alignItems: 'center', paddingRight: 12, borderBottomWidth: StyleSheet.hairlineWidth },
  // Its own line lies on that of the row.
  search: { flex: 1, minWidth: 0, marginBottom: -StyleSheet.hairlineWidth },
});
