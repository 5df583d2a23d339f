/*
 * Shows the opened event in a sheet: its clip if it has one, then place, speed and driver, then a
 * map. The owner decides through `event` whether it is open, and closing is only reported back.
 * The clip box goes through its own states from waiting to playing, while the map's type is held
 * one level higher, in the sheet.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import type { CameraEvent } from '@/fleet/api/cameras';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { VideoPlayerView } from '@/fleet/shared/video/video_player_view';
import { MapTypeSwitch, Sheet, Text, TONES, useTones } from '@/kit';
import type { MapType } from '@/platform/map/types';

import { EventMap } from '../frame/event_map';
import { Veil } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import { CategoryTile, Speed } from './parts';
import { clipOf, getEventMeta, labelOf, type Clip } from './rules';

/** One event with its clip and its place. The type of map stays for the next one. */
export function EventSheet({ event, onClose }: { event: CameraEvent | undefined; onClose: () => void }) {
  const { colors, ink } = useTones();
  // Held here because this component stays mounted while its sheet is closed; the map inside does
  // not.
  const [mapType, setMapType] = useState<MapType>('standard');
  // Returning the sheet without content unmounts the clip box, so an event opened after closing
  // waits for a press again. The hooks stand above this line because they must run with or without
  // an event.
  if (!event) return <Sheet visible={false} onClose={onClose} />;

  const { icon, color } = getEventMeta(event.event);
  // Undefined for an event with pictures only, and then no clip box is drawn.
  const clip = clipOf(event);
  return (
    <Sheet
      visible
      sign={<CategoryTile icon={icon} color={color} size={52} />}
      title={labelOf(event)}
      titleColor={ink(color)}
      subtitle={event.dat}
      onClose={onClose}
    >
      {clip && <ClipBox {...clip} />}
      <View style={styles.place}>
        <FormattedLoc text={event.loc} color={colors} numberOfLines={3} />
        <View style={styles.facts}>
          <Speed kmh={event.spe} variant="small" />
          {event.drv ? <Text variant="small" tone="quiet">{`Conducteur: ${event.drv}`}</Text> : null}
        </View>
      </View>
      <EventMap
        lat={event.lat}
        lng={event.long}
        glyph={icon}
        color={color}
        height={140}
        mapType={mapType}
        style={styles.map}
      >
        <MapTypeSwitch mapType={mapType} onChange={setMapType} style={styles.corner} />
      </EventMap>
    </Sheet>
  );
}

/** Fetches nothing until it is pressed. */
function ClipBox({ name, address }: Clip) {
  // A press leads from waiting to loading, and the player's `onLoad` to playing. The player is
  // mounted in the last two states only, which is what keeps the clip from being fetched early.
  const [state, setState] = useState<'waiting' | 'loading' | 'playing'>('waiting');
  // Serves an error and a lost stream alike. Going back to waiting unmounts the player, so the
  // next press starts a new one.
  const giveUp = () => setState('waiting');
  if (state === 'waiting')
    return (
      <Pressable role="button" onPress={() => setState('loading')} style={[styles.box, styles.placeholder]}>
        <Icon name="Play" size={48} color={TONES.white} />
        <Text weight="bold" tone="white">
          Lire la video
        </Text>
        <Text numberOfLines={1} variant="caption" color={TONES.gray}>
          {name}
        </Text>
      </Pressable>
    );
  // Loading and playing share this branch, so the player stays mounted when the clip has loaded
  // and only the veil goes.
  return (
    <View style={styles.box}>
      <VideoPlayerView
        flvUrl={address}
        muted={false}
        onLoad={() => setState('playing')}
        onError={giveUp}
        onStreamLost={giveUp}
      />
      {state === 'loading' && <Veil />}
    </View>
  );
}

/**
 * `box` shapes placeholder and player alike, so nothing moves at the press: 320 wide is about 179
 * high.
 */
const styles = StyleSheet.create({
  box: { aspectRatio: 1 / 0.56, borderRadius: 12, overflow: 'hidden', backgroundColor: CAMERA_COLORS.stage },
  placeholder: { alignItems: 'center', justifyContent: 'center', gap: 4, paddingHorizontal: 16 },
  place: { gap: 4 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  map: { borderRadius: 12 },
  corner: { position: 'absolute', top: 4, right: 4 },
});
