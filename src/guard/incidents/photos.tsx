import { Image, Pressable, StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useLateTaps } from '@/core/state/late_taps';
import { useLoad } from '@/core/state/load';
import { useRunning } from '@/core/state/running';
import { Icon } from '@/core/theme/icon';
import { SectionTitle, TONES, UI_GLYPHS, useTones } from '@/kit';
import { keptFiles } from '@/platform/kept_files';
import { pickMedia } from '@/platform/photo_picker';
import type { PickedFile } from '@/platform/photo_picker/types';

import type { IncidentAttachment, IncidentDraft } from '../api/records';
import { photograph, PHOTO_SIZE } from '../engine/camera';
import { addPhotos, MOST_PHOTOS, removePhoto } from '../engine/report';
import { PV_GLYPHS } from '../kit';
import { BigButton } from '../shared/big_button';

interface PhotosProps {
  report: IncidentDraft;
  isLocked: boolean;
  isAdding: boolean;
}

export function Photos({ report, isLocked, isAdding }: PhotosProps) {
  const t = useT();
  const { toast } = useAppAlert();
  // A second press must not open the camera a second time.
  const { run } = useRunning(true);
  // The next photo moves to where the removed one was.
  const tap = useLateTaps();
  const { attachments } = report;
  const room = MOST_PHOTOS - attachments.length;
  const add = (choose: () => Promise<PickedFile[]>) =>
    void run('photo', async () => {
      try {
        const files = await choose();
        if (files.length) await addPhotos(report, files);
      } catch {
        toast(t('Photo could not be added'), { type: 'error' });
      }
    });

  return (
    <>
      <SectionTitle title={`${t('Photos')} (${attachments.length}/${MOST_PHOTOS})`} />
      {attachments.length > 0 && (
        <View style={styles.photos}>
          {attachments.map((photo, position) => (
            <Photo
              key={photo.client_uuid}
              photo={photo}
              number={position + 1}
              onRemove={isLocked ? undefined : () => tap(() => removePhoto(report, photo))}
            />
          ))}
        </View>
      )}
      {!isLocked && room > 0 && (
        <View style={styles.buttons}>
          <BigButton
            outline
            shares
            label={t('Camera¦take a photo')}
            glyph={PV_GLYPHS.photo}
            loading={isAdding}
            onPress={() => add(() => photograph(report))}
          />
          <BigButton
            outline
            shares
            label={t('Gallery')}
            glyph={PV_GLYPHS.gallery}
            disabled={isAdding}
            onPress={() => add(() => pickMedia({ ...PHOTO_SIZE, limit: room }))}
          />
        </View>
      )}
    </>
  );
}

/** A glyph stands in for a photo that the phone no longer has, as after it was delivered. */
function Photo({ photo, number, onRemove }: { photo: IncidentAttachment; number: number; onRemove?: () => void }) {
  const t = useT();
  const { colors, quiet } = useTones();
  const { data: address } = useLoad(photo.path, () => keptFiles.addressOf(photo.path));
  const name = `${t('Photo')} ${number}`;
  return (
    <View style={[styles.photo, { backgroundColor: colors.surfaceSecondary }]}>
      {address ? (
        <Image
          accessible
          accessibilityLabel={name}
          source={{ uri: address }}
          // Android would otherwise hold every photo in its full size.
          resizeMethod="resize"
          style={styles.picture}
        />
      ) : (
        <Icon glyph={photo.sent ? UI_GLYPHS.check : PV_GLYPHS.photo} size={28} color={quiet} />
      )}
      {onRemove && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t('Remove')}: ${name}`}
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <View style={styles.badge}>
            <Icon glyph={UI_GLYPHS.close} size={12} color={TONES.white} />
          </View>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  photo: {
    width: 100,
    height: 100,
    borderRadius: 12,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  picture: { width: '100%', height: '100%' },
  remove: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, padding: 5, alignItems: 'flex-end' },
  badge: {
    width: 26,
    height: 26,
    borderRadius: 13,
    backgroundColor: '#000000a6',
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
  buttons: { flexDirection: 'row', gap: 12 },
});
