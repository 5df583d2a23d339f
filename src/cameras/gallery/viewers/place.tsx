/** Where a file was recorded. */
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { config } from '@/config';
import { useT } from '@/core/i18n';
import { FormattedLoc, parseLoc } from '@/fleet/shared/formatted_loc';
import { placeAt } from '@/fleet/shared/place';
import { Button, Sheet, Text, useTones } from '@/kit';
import { device } from '@/platform/device';

import { EventMap } from '../../frame/event_map';
import { speedOf, titleOf, type CameraFileEntry } from '../entries';
import { colorOf } from '../look';

const markOf = (entry: CameraFileEntry) =>
  ({ lat: entry.event?.lat, lng: entry.event?.lng, color: colorOf(entry), glyph: 'video', movable: true }) as const;

/** The caption stands below the map, whose lower edge must show who made it. */
export function CaptionedMap({ entry }: { entry: CameraFileEntry }) {
  const { address, lat, lng } = entry.event ?? {};
  if (!placeAt(lat, lng)) return null;
  return (
    <>
      <EventMap {...markOf(entry)} height={180} />
      {address ? (
        <Text numberOfLines={1} variant="caption" tone="white" style={styles.caption}>
          {[parseLoc(address).location, speedOf(entry)].filter(Boolean).join(' • ')}
        </Text>
      ) : null}
    </>
  );
}

export function PlaceSheet({ entry, onClose }: { entry: CameraFileEntry | undefined; onClose: () => void }) {
  return (
    <Sheet visible={!!entry} title={entry && titleOf(entry)} scroll={false} onClose={onClose}>
      {entry && <Place entry={entry} />}
    </Sheet>
  );
}

function Place({ entry }: { entry: CameraFileEntry }) {
  const t = useT();
  const { colors } = useTones();
  // A phone on its side has room for less.
  const height = Math.min(220, useWindowDimensions().height * 0.35);
  const { address, lat, lng } = entry.event ?? {};
  const openInMaps = () =>
    void device.openAddress(`${config.mapSearchSite}/maps/search/?api=1&query=${lat},${lng}`).catch(() => undefined);
  return (
    <View style={styles.place}>
      {address ? <FormattedLoc text={address} color={colors} /> : <Text tone="quiet">—</Text>}
      <EventMap {...markOf(entry)} height={height} style={styles.map} />
      <View style={styles.footer}>
        <Text weight="semibold">{speedOf(entry)}</Text>
        <Button title={t('Open in Maps')} onPress={openInMaps} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { paddingHorizontal: 16, paddingVertical: 6 },
  place: { paddingHorizontal: 20, gap: 12 },
  map: { borderRadius: 12 },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
