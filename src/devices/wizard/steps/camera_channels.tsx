import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { text } from '@/core/server/read';
import { CheckBox, FormField, Text } from '@/kit';

import { numberValue } from '../../api/trackers/device_config';
import { channelCount, hasChannel, switchChannel } from '../rules';
import type { Setup } from '../setup';

/** Those that the server keeps one by one. */
const CHANNELS = [1, 2, 3, 4, 5, 6, 7, 8];

export function CameraChannels({ setup }: { setup: Setup }) {
  const t = useT();
  const { record, set } = setup;
  const usual = numberValue(record.dvr_sensors_default, 0);
  return (
    <View style={styles.cameras}>
      <FormField
        label="Camera Channels"
        hint="Leave empty to keep the model default"
        value={numberValue(record.dvr_sensors, 0) > 0 ? text(record.dvr_sensors) : ''}
        onChange={(typed) => set({ dvr_sensors: typed.replace(/\D/g, '') || 0 })}
        placeholder={`${t('Model default')}${usual > 0 ? `: ${usual}` : ''}`}
        keyboardType="numeric"
      />
      <Text variant="note" weight="bold" tone="quiet" style={styles.heading}>
        {t('Installed channels')}
      </Text>
      <View style={styles.grid}>
        {CHANNELS.slice(0, channelCount(record)).map((channel) => (
          <View key={channel} style={styles.channel}>
            <CheckBox
              title={`CH${channel}`}
              value={hasChannel(record, channel)}
              onChange={() => set({ dvr_channels_mask: switchChannel(record, channel) })}
            />
          </View>
        ))}
      </View>
      <Text variant="note" tone="quiet" style={styles.hint}>
        {t(
          'Uncheck the channels that are not wired: an unwired channel reports a permanent signal loss and drowns the real faults.',
        )}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  cameras: { gap: 8, paddingBottom: 4 },
  heading: { textTransform: 'uppercase', marginTop: 4 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  channel: { width: '25%', minWidth: 72 },
  hint: { lineHeight: 15 },
});
