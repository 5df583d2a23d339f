/*
 * Draws a small tile for an alarm's capture and lets the file name alone decide what a press does.
 * A name that isFileLoaded accepts shows its thumbnail and goes to onViewMedia; another one leads
 * to a question and, on consent, to uploadCameraFile. The reply brings up a message and nothing
 * more: the tile turns into a thumbnail once the parent passes a name that counts as loaded.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { whyUnread } from '@/core/server/failure_texts';
import { whileCurrent } from '@/core/state/current';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { uploadCameraFile } from '../api/cameras';
import { isFileLoaded, mediaOf, thumbnailOf } from './captures';

interface AdasMediaBadgeProps {
  /** As the alarm names it; empty when it has none. */
  filename?: string;
  vindex: number;
  /** What it shows, for a screen reader. */
  about: string;
  /**
   * Called for loaded files alone, with the full address from mediaOf and not the bare name.
   */
  onViewMedia: (address: string, kind: 'video' | 'image') => void;
  /** Width. */
  size?: number;
}

const CAMERA = 'camera';
const MARKS = { play: 'Play', view: 'search', asking: 'spinner6', download: 'arrow-down2' } as const;

/** A picture or clip of an alarm: a press shows it, or asks the unit for one that the server does not have yet. */
export function AdasMediaBadgeComponent({ filename = '', vindex, about, onViewMedia, size = 52 }: AdasMediaBadgeProps) {
  const t = useT();
  const [requesting, setRequesting] = useState(false);
  // At the default width of 52 the height is 40 (40.04 rounded); styles.touch still keeps the
  // pressable area at least 44 high.
  const shape = { width: size, height: Math.round(size * 0.77) };
  // Stands after the hooks, so that they run in the same order with and without a name.
  if (!filename) {
    return (
      <View style={[styles.tile, shape]}>
        <Icon glyph={CAMERA} size={16} color="#4d4d4d" />
      </View>
    );
  }

  const loaded = isFileLoaded(filename);
  const media = mediaOf(filename);
  // Being loaded comes before a running request: "a.MP4" gives play, while "EVENT_1.flv" gives
  // download, though it is a clip too, and asking until the reply.
  const mark = loaded ? (media.type === 'video' ? 'play' : 'view') : requesting ? 'asking' : 'download';

  const download = async () => {
    const current = whileCurrent();
    setRequesting(true);
    // A rejected request goes on through whyUnread; a text from it takes the place of the reply
    // and is told apart by its type below.
    const reply = await uploadCameraFile(vindex, filename).catch(whyUnread);
    // Comes before the check, so that the spinner goes even where the message is no longer to be
    // shown.
    setRequesting(false);
    if (!current()) return;
    if (typeof reply === 'string') Alert.alert(t('Error'), t(reply));
    else if (reply.status === 'ONLINE' || reply.status === 'REMOTE')
      Alert.alert(t('Request sent'), t('The file will be available shortly.'));
    else Alert.alert(t('Offline'), t('Camera does not respond.'));
  };
  const press = () => {
    if (loaded) return onViewMedia(media.url, media.type);
    Alert.alert(t('Download from camera'), t('Request the transfer of this file from the device?'), [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Download'), onPress: () => void download() },
    ]);
  };

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t(loaded ? 'View' : 'Download from camera')}: ${about}`}
      aria-busy={requesting}
      onPress={press}
      style={({ pressed }) => [styles.touch, pressed && styles.pressed]}
    >
      <View style={[styles.tile, shape]}>
        {loaded ? (
          <Image
            aria-hidden
            source={{ uri: thumbnailOf(filename) }}
            resizeMode="cover"
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <Icon glyph={CAMERA} size={16} color="#666666" />
        )}
        <View style={styles.mark}>
          <Icon glyph={MARKS[mark]} size={10} color={TONES.white} />
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  touch: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: '#1a1a2e',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#ffffff33',
  },
  mark: {
    position: 'absolute',
    right: 2,
    bottom: 2,
    width: 18,
    height: 18,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#00000080',
  },
});
