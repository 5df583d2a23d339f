/*
 * Shows every detail of one ticket in a sheet, with a delete button below. It keeps no state: it
 * is visible for as long as it is mounted, so the parent opens and closes it by rendering it or
 * not. Glyph and state pill come from the card, so both show the ticket alike.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, fmtDateTime, InfoRow, Sheet, TONES } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { TICKET_TYPES, type HotlineTicket } from '../../api/hotline/tickets';
import { HOTLINE_ACCENT, HOTLINE_GLYPHS } from '../../kit';
import { glyphOf, TicketState } from './ticket_card';

interface TicketSheetProps {
  ticket: HotlineTicket;
  /**
   * Reports the press only. The question to the user and the closing of the sheet are left to the
   * parent.
   */
  onDelete: () => void;
  onClose: () => void;
}

export function TicketSheet({ ticket, onDelete, onClose }: TicketSheetProps) {
  const t = useT();
  // An empty `i_n` gives a dash as title here, where the card would show the type: the type has a
  // row of its own below.
  const { i_n, cmpname, code, type, dat, solv, reason, o_v, n_v, wid, inf } = ticket;
  return (
    <Sheet
      visible
      onClose={onClose}
      title={i_n || '—'}
      subtitle={cmpname}
      sign={<Sign glyph={glyphOf(ticket)} color={HOTLINE_ACCENT} />}
      mark={<TicketState ticket={ticket} />}
      footer={
        <Button
          title={t('Delete')}
          variant="danger"
          icon={<Icon glyph={HOTLINE_GLYPHS.del} size={14} color={TONES.white} />}
          block
          onPress={onDelete}
        />
      }
    >
      <View>
        <InfoRow label="Code" value={code} whole />
        <InfoRow label="Type" value={t(TICKET_TYPES[type]!)} />
        <InfoRow label="Created" value={fmtDateTime(dat)} />
        <InfoRow label="Solved" value={fmtDateTime(solv)} color={solv ? TONES.darkGreen : undefined} />
        <InfoRow label="Reason" value={reason} whole />
        <InfoRow label="Old value" value={o_v} />
        <InfoRow label="New value" value={n_v} />
        <InfoRow label="Worker¦who handles the ticket" value={wid} />
        <InfoRow label="Infos" value={inf} whole />
      </View>
    </Sheet>
  );
}
