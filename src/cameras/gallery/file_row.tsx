/*
 * Draws one file as a row that can be swiped for its actions. The thumbnail plays the file, and
 * the line with the place opens a map where the event has a position. Severity and Place both read
 * the event of the entry and cope with a file that has none. The row keeps no state; presses go to
 * the handlers it was given.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { placeAt } from '@/fleet/shared/place';
import { Text, useTones } from '@/kit';
import { RowButton, SwipeRow } from '@/kit/lists/swipe_row';

import { inkOn, sizeText, speedOf, spokenNameOf, titleOf, whenOf, type CameraFileEntry } from './entries';
import { actionsOn, type FileActions } from './file_actions';
import { FileThumb } from './file_thumb';
import { colorOf, OPENING } from './look';

interface FileRowProps {
  entry: CameraFileEntry;
  busy: boolean;
  actions: FileActions;
  onPlay: (entry: CameraFileEntry) => void;
  /**
   * Called only from rows whose event has coordinates that placeAt accepts.
   */
  onPlace: (entry: CameraFileEntry) => void;
}

export function FileRow({ entry, busy, actions, onPlay, onPlace }: FileRowProps) {
  const t = useT();
  const { ink } = useTones();
  const { event } = entry;
  // Serves both the swipe row and the play button. It holds the time as well as the title, so two
  // files of one event are not read out alike.
  const name = spokenNameOf(entry);
  // The place line is a button only if placeAt finds a position; otherwise the same content stands
  // in a plain view, so nothing offers a map that could not be shown. The last line drops whatever
  // is empty before joining, so no separator is left hanging.
  return (
    <SwipeRow name={name} actions={actionsOn(entry, actions)}>
      <View style={styles.row}>
        <RowButton
          accessibilityLabel={`${t(OPENING[entry.type])}: ${name} ${sizeText(entry.size)}`.trim()}
          onPress={() => onPlay(entry)}
          style={({ pressed }) => [styles.thumb, pressed && styles.pressed]}
        >
          <FileThumb entry={entry} busy={busy} />
          <Text numberOfLines={1} variant="tiny" tone="quiet" style={styles.size}>
            {sizeText(entry.size)}
          </Text>
        </RowButton>
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text
              numberOfLines={1}
              variant="small"
              weight="semibold"
              color={event?.color && ink(event.color)}
              style={styles.rest}
            >
              {titleOf(entry)}
            </Text>
            <Severity entry={entry} />
          </View>
          {placeAt(event?.lat, event?.lng) ? (
            <RowButton
              accessibilityHint={t('Map')}
              onPress={() => onPlace(entry)}
              style={({ pressed }) => [styles.line, styles.reach, pressed && styles.pressed]}
            >
              <Icon name="trips_maps" size={12} color={ink(colorOf(entry))} />
              <Place entry={entry} />
            </RowButton>
          ) : (
            <View style={styles.line}>
              <Place entry={entry} />
            </View>
          )}
          <Text numberOfLines={1} variant="note" tone="quiet">
            {[whenOf(entry), event?.category_label].filter(Boolean).join(' · ')}
          </Text>
        </View>
      </View>
    </SwipeRow>
  );
}

/**
 * Takes no room for a file without an event, without a severity or with the severity "normal", and
 * the title then has the whole line.
 */
function Severity({ entry }: { entry: CameraFileEntry }) {
  const { severity, severity_label } = entry.event ?? {};
  if (!severity || severity === 'normal') return null;
  // This must be a colour of the form #rrggbb, because inkOn reads the digits by their position.
  // For #ffcc00 it reckons 0.299 × 255 + 0.587 × 204 + 0 ≈ 196, which is over 130, so the text is
  // dark.
  const color = colorOf(entry);
  return (
    <Text
      numberOfLines={1}
      variant="micro"
      weight="bold"
      color={inkOn(color)}
      style={[styles.severity, { backgroundColor: color }]}
    >
      {(severity_label ?? severity).toUpperCase()}
    </Text>
  );
}

/**
 * Returns a fragment, so its two texts become direct children of the line around them, whether
 * that is a button or a view. The first takes the free width and pushes the speed to the end.
 */
function Place({ entry }: { entry: CameraFileEntry }) {
  const { colors } = useTones();
  // The address comes first, then the label of the category, then a dash. The speed is empty
  // unless it is above zero; 54.6 is shown as "55 km/h".
  const { address, category_label } = entry.event ?? {};
  return (
    <>
      {address ? (
        <FormattedLoc text={address} color={colors} numberOfLines={1} style={styles.rest} />
      ) : (
        <Text numberOfLines={1} variant="small" tone="quiet" style={styles.rest}>
          {category_label ?? '—'}
        </Text>
      )}
      <Text variant="note" tone="quiet">
        {speedOf(entry)}
      </Text>
    </>
  );
}

/**
 * In reach, the padding of 15 above and below is cancelled by the margins of -15: the area to
 * press grows by 30 while the row keeps its height.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 12, paddingVertical: 8 },
  thumb: { width: 72 },
  size: { textAlign: 'center', marginTop: 2 },
  texts: { flex: 1, minWidth: 0, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  // For a thumb the line reaches over those above and below it.
  reach: { paddingVertical: 15, marginVertical: -15, zIndex: 1 },
  rest: { flex: 1, minWidth: 0 },
  severity: { maxWidth: '45%', paddingHorizontal: 5, paddingVertical: 2, borderRadius: 4, overflow: 'hidden' },
  pressed: { opacity: 0.6 },
});
