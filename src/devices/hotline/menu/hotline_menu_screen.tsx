/*
 * Builds the hotline's menu, with a card of live figures on top. The entries are fixed lists, and
 * the right to administer decides whether the second one is added. The connection, the tickets and
 * the links load separately and meet again in the card, so a slow or failing one leaves the others
 * usable. Pulling to refresh reloads the three together and counts as running until the last has
 * ended.
 */
import { useMayAdminister } from '@/core/session/rights';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { getConnectionStatus } from '@/fleet/api/history';
import type { MenuEntry } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { getLinkStatus } from '../../api/hotline/listeners';
import { listTickets } from '../../api/hotline/tickets';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { ConnectionCard } from './connection_card';

/**
 * An entry without a screen, such as the last one, has nowhere to lead to, and its description
 * says so.
 */
const ENTRIES: readonly MenuEntry[] = [
  {
    label: 'GPRS volume analyser',
    desc: 'Devices status and data usage',
    glyph: HOTLINE_GLYPHS.gprs,
    color: HOTLINE_COLORS.gprs,
    screen: 'HotlineGprs',
  },
  {
    label: 'Tickets Manager',
    desc: 'Incidents detected on the fleet',
    glyph: HOTLINE_GLYPHS.tickets,
    color: HOTLINE_COLORS.tickets,
    screen: 'HotlineTickets',
  },
  {
    label: 'Connection Charts',
    desc: 'Fleet connectivity breakdown',
    glyph: HOTLINE_GLYPHS.charts,
    color: HOTLINE_COLORS.charts,
    screen: 'HotlineCharts',
  },
  {
    label: 'Link Status',
    desc: 'Protocol listeners and ports',
    glyph: HOTLINE_GLYPHS.link,
    color: HOTLINE_COLORS.link,
    screen: 'HotlineLinkStatus',
  },
  {
    label: 'Send messages',
    desc: 'SMS to customers',
    glyph: HOTLINE_GLYPHS.messages,
    color: HOTLINE_COLORS.messages,
    screen: 'SmsCompose',
  },
  {
    label: 'Hotline Contact',
    desc: 'Support numbers and email',
    glyph: HOTLINE_GLYPHS.contact,
    color: HOTLINE_COLORS.contact,
    screen: 'HotlineContact',
  },
  {
    label: 'Installations and repairs',
    desc: 'Not available yet',
    glyph: HOTLINE_GLYPHS.repairs,
    color: HOTLINE_COLORS.repairs,
  },
];

/**
 * Appended after the common entries, so those keep their places whoever is signed in.
 */
const FOR_ADMINISTRATORS: readonly MenuEntry[] = [
  {
    label: 'ODO Health Monitor',
    desc: 'Odometer anomalies and rebuild',
    glyph: HOTLINE_GLYPHS.odo,
    color: HOTLINE_COLORS.odo,
    screen: 'HotlineOdoHealth',
  },
  {
    label: 'SMS Gateway',
    desc: 'SMS engines configuration',
    glyph: HOTLINE_GLYPHS.smsGateway,
    color: HOTLINE_COLORS.smsGateway,
    screen: 'HotlineSmsGateways',
  },
  {
    label: 'SMTP Settings',
    desc: 'Outgoing mail hosts',
    glyph: HOTLINE_GLYPHS.smtp,
    color: HOTLINE_COLORS.smtp,
    screen: 'HotlineSmtp',
  },
];

export function HotlineMenuScreen() {
  // This chooses what is listed and nothing more; the right to open a screen has to be checked by
  // that screen itself.
  const items = useMayAdminister() ? [...ENTRIES, ...FOR_ADMINISTRATORS] : ENTRIES;
  const status = useLoad('connection', getConnectionStatus);
  // The total alone is wanted, so a single row is asked for instead of a whole page of tickets.
  const tickets = useLoad('tickets', async () => (await listTickets({ limit: 1 })).total);
  // The link status can be refused to an account that is no hotline operator. Its data then stays
  // undefined, and the card leaves the links out without a message.
  const links = useLoad('links', getLinkStatus);
  useReloadOnFocus(status);
  useReloadOnFocus(tickets);
  useReloadOnFocus(links);
  // A further load for the card belongs in this list as well, or refreshing would pass it over.
  const figures = [status, tickets, links];

  return (
    <MenuScreen
      title="Hotline"
      favourite="HotlineMenu"
      sections={[{ items }]}
      top={<ConnectionCard status={status} tickets={tickets.data} links={links.data} />}
      onRefresh={() => figures.forEach(({ reload }) => reload())}
      refreshing={figures.some(({ loading }) => loading)}
    />
  );
}
