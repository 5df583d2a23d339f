/*
 * Draws one ticket as a card, and lends its name, glyph and state pill to the other views of a
 * ticket, so they look alike. `solv` decides the whole look: when set, the ticket is green and
 * shows that date; when empty, it has the accent colour and shows the time elapsed since `dat`.
 */
import { StyleSheet, View } from 'react-native';

import { useT, type Translate } from '@/core/i18n';
import { CardText, elapsedLabel, fmtDateTime, Pill, Text, TONES, useTones } from '@/kit';
import { SwipeCard } from '@/kit/records/swipe_card';

import { TICKET_TYPE_GLYPHS, TICKET_TYPES, type HotlineTicket } from '../../api/hotline/tickets';
import { HOTLINE_ACCENT, HOTLINE_GLYPHS } from '../../kit';

const colorOf = ({ solv }: HotlineTicket) => (solv ? TONES.darkGreen : HOTLINE_ACCENT);

/**
 * Falls back to the translated type when `i_n` is empty. The `!` checks nothing at run time: each
 * type that the server sends needs an entry in `TICKET_TYPES`, and for `glyphOf` in
 * `TICKET_TYPE_GLYPHS`.
 */
export const nameOf = ({ i_n, type }: HotlineTicket, t: Translate) => i_n || t(TICKET_TYPES[type]!);

export const glyphOf = ({ type }: HotlineTicket) => TICKET_TYPE_GLYPHS[type]!;

export function TicketState({ ticket }: { ticket: HotlineTicket }) {
  const t = useT();
  // Filled while open and outlined once solved, so the open ones stand out in a long list.
  return <Pill title={t(ticket.solv ? 'Solved' : 'Open')} color={colorOf(ticket)} filled={!ticket.solv} />;
}

interface TicketCardProps {
  ticket: HotlineTicket;
  onPress: () => void;
  onDelete: () => void;
}

/**
 * Its `name` adds the date to the title, which tells apart several tickets that share one `i_n`.
 */
export function TicketCard({ ticket, onPress, onDelete }: TicketCardProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  const { cmpname, code, o_v, n_v, dat, wid, solv } = ticket;
  // Values 12 and 15 read `12 → 15`. One alone stands without the arrow, and with neither the text
  // is empty and its line is left out.
  const change = [o_v, n_v].filter(Boolean).join(' → ');
  return (
    <SwipeCard
      title={nameOf(ticket, t)}
      name={`${nameOf(ticket, t)}, ${fmtDateTime(dat)}`}
      subtitle={cmpname}
      sign={{ glyph: glyphOf(ticket), color: colorOf(ticket) }}
      marks={<TicketState ticket={ticket} />}
      onPress={onPress}
      actions={[{ label: 'Delete', glyph: HOTLINE_GLYPHS.del, color: TONES.darkRed, onPress: onDelete }]}
    >
      {code ? (
        <Text numberOfLines={2} variant="small">
          {code}
        </Text>
      ) : null}
      {change ? <CardText lines={1}>{change}</CardText> : null}
      <View style={styles.line}>
        <Text numberOfLines={1} variant="note" tone="quiet" style={styles.made}>
          {[fmtDateTime(dat), wid].filter(Boolean).join(' · ')}
        </Text>
        <Text variant="note" weight="semibold" color={solv ? ink(TONES.darkGreen) : quiet} style={styles.ended}>
          {solv ? fmtDateTime(solv) : elapsedLabel(dat)}
        </Text>
      </View>
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  // Two dates and a name seldom fit side by side.
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 2 },
  made: { flexShrink: 1 },
  ended: { marginLeft: 'auto' },
});
