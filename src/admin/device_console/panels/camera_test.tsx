import { StyleSheet, View } from 'react-native';

import { canauxEquipes } from '@/cameras/shared/channels';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { capturePhoto, captureShortVideo } from '@/fleet/api/cameras';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { cameraParams } from '@/fleet/shared/readings';
import { Block, Button, Fact, Text } from '@/kit';

import { DK } from '../palette';
import type { Actions } from '../use_actions';
import type { Media } from '../use_happenings';
import { ActionButton, ActionGroup } from './action_button';

interface CameraTestProps extends Actions {
  vehicle: VehicleRecord;
  media: readonly Media[];
}

export function CameraTest({ vehicle, media, ...actions }: CameraTestProps) {
  const t = useT();
  const { chn = 0 } = vehicle;
  const params = cameraParams(vehicle);
  return (
    <Block
      title={t('Camera test')}
      sign={{ glyph: 'camera', color: DK.border }}
      pill={chn > 0 ? { title: `${chn} ${t('ch')}`, color: DK.neon } : undefined}
    >
      <Text variant="caption" tone="quiet">
        {t(
          'Ask each channel for a shot. The media comes back on its own once the device has uploaded it — that return is the proof the channel works.',
        )}
      </Text>
      {canauxEquipes(chn).map((channel) => (
        <Channel key={channel} {...actions} vehicle={vehicle} channel={channel} />
      ))}
      {media.length === 0 ? (
        <Text variant="caption" tone="quiet">
          {t('No media returned yet')}
        </Text>
      ) : (
        media.map((one) => <MediaRow {...one} key={one.key} />)
      )}
      <ActionGroup>
        <ActionButton title={t('Media files')} glyph="images" onPress={() => navigate('CameraFiles', params)} />
        <ActionButton title={t('Playback')} glyph="playbacks" onPress={() => navigate('CameraPlayback', params)} />
      </ActionGroup>
    </Block>
  );
}

function Channel({ vehicle, channel, act, busy }: Actions & { vehicle: VehicleRecord; channel: number }) {
  const t = useT();
  const { vindex, tag } = vehicle;
  // What the server answers says nothing of the camera: the file that comes back does.
  const ask = (name: string, capture: typeof capturePhoto) => () =>
    act(name, () => void capture(vindex, channel).catch(() => {}));
  const photo = `CH${channel} photo`;
  const clip = `CH${channel} clip`;
  return (
    <View style={styles.channel}>
      <Text weight="bold" style={styles.name}>{`CH${channel}`}</Text>
      <ChannelButton title={t('Photo')} busy={busy === photo} onPress={ask(photo, capturePhoto)} />
      <ChannelButton title={t('Clip 10s')} busy={busy === clip} onPress={ask(clip, captureShortVideo)} />
      <ChannelButton title={t('Live')} onPress={() => navigate('VehicleCamera', { vindex, tag })} />
    </View>
  );
}

function ChannelButton({ title, busy, onPress }: { title: string; busy?: boolean; onPress: () => void }) {
  return (
    <Button
      title={title}
      size="sm"
      variant="secondary"
      onPress={onPress}
      style={[styles.button, busy && styles.busy]}
    />
  );
}

function MediaRow({ kind, file, date }: Media) {
  const [name, color] = kind === 'photo' ? ['IMG', DK.neon] : ['VID', DK.violet];
  return (
    <View style={styles.media}>
      <Fact small bold text={name} color={color} tint={color} />
      <View style={styles.file}>
        <Text numberOfLines={1} ellipsizeMode="middle" variant="caption">
          {file}
        </Text>
        <Text numberOfLines={1} variant="note" tone="quiet">
          {date}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  channel: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { width: 36 },
  button: { flex: 1, paddingHorizontal: 4, backgroundColor: DK.panel2 },
  busy: { backgroundColor: DK.busy },
  media: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  file: { flex: 1, minWidth: 0 },
});
