/*
 * Draws one fuel event as a card: the vehicle as title, the kind as a coloured pill, then time,
 * levels, signed change and place. The card keeps no state of its own: it reports presses through
 * `onReview` and `onDelete`, and shows the outcome once the parent hands it a changed event.
 * `eventColor` is shared with the log screen, so a filter chip and the cards it selects have the
 * same colour.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { table } from '@/core/text/table';
import { Icon } from '@/core/theme/icon';
import { Button, CardText, fmtDateTime, InnerText, Pill, RecordCard, Text, TONES, UI_GLYPHS, useTones } from '@/kit';

import { type FUEL_EVENT_TYPES, type FuelEvent } from '../api/monitoring';
import { IOT_COLORS } from '../kit';
import { eventName, changeText, levelsText, vehicleLabel } from '../shared/labels';

/**
 * `satisfies` makes the type check fail when a type in FUEL_EVENT_TYPES has no colour here, while
 * the table can still be asked for any string.
 */
const TYPE_COLORS = table<string>({
  refill: IOT_COLORS.good,
  loss: IOT_COLORS.warning,
  theft: IOT_COLORS.bad,
  low_level: IOT_COLORS.warning,
  critical: IOT_COLORS.bad,
  sensor_fault: IOT_COLORS.violet,
  calibration: IOT_COLORS.blue,
} satisfies Record<(typeof FUEL_EVENT_TYPES)[number], string>);

/**
 * A type that the table lacks gets the plain colour, so an event of an unlisted kind still has an
 * edge and a pill.
 */
export const eventColor = (type: string) => TYPE_COLORS[type] ?? IOT_COLORS.plain;

interface EventCardProps {
  event: FuelEvent;
  onReview: () => void;
  onDelete: () => void;
  /** Something is being done to it. */
  busy: boolean;
}

export function EventCard({ event, onReview, onDelete, busy }: EventCardProps) {
  const t = useT();
  const { ink, error } = useTones();
  // Only `validated` equal to 1 counts as reviewed; with any other value the button stays and the
  // pill is left out. A `volume_delta` of 0 or none adds no change text, 40 is written in the good
  // colour and -40 in the bad one.
  const { event_type, event_time, volume_delta, location, validated } = event;
  const color = eventColor(event_type);
  const vehicle = vehicleLabel(event);
  const kind = t(eventName(event_type));
  // Without an event time this is falsy, and the `filter(Boolean)` calls below drop it, so no
  // stray separator is left in the name or the caption.
  const time = event_time && fmtDateTime(event_time);
  return (
    <RecordCard
      title={vehicle}
      name={[vehicle, kind, time].filter(Boolean).join(', ')}
      edge={color}
      pill={{ title: kind, color }}
      marks={validated === 1 && <Pill title={t('Reviewed')} color={IOT_COLORS.good} />}
      foot={
        <View style={styles.buttons}>
          {validated !== 1 && (
            <Button
              title={t('Mark reviewed')}
              variant="ghost"
              size="sm"
              accent={TONES.green}
              icon={<Icon glyph={UI_GLYPHS.check} size={14} color={ink(IOT_COLORS.good)} />}
              disabled={busy}
              onPress={onReview}
            />
          )}
          <Button
            title={t('Delete')}
            variant="ghost"
            size="sm"
            accent={TONES.red}
            icon={<Icon glyph={UI_GLYPHS.del} size={14} color={error} />}
            disabled={busy}
            onPress={onDelete}
          />
        </View>
      }
    >
      <Text variant="caption">
        {[time, levelsText(event)].filter(Boolean).join('  ·  ')}
        {volume_delta ? (
          <InnerText weight="bold" color={ink(volume_delta > 0 ? IOT_COLORS.good : IOT_COLORS.bad)}>
            {`   ${changeText(volume_delta)}`}
          </InnerText>
        ) : null}
      </Text>
      {location ? <CardText lines={1}>{location}</CardText> : null}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  buttons: {
    flexDirection: 'row',
    // With large letters there is no room for both in French.
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: 4,
    paddingHorizontal: 4,
    paddingBottom: 6,
    marginTop: -8,
  },
});
