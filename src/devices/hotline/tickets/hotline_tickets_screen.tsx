/*
 * Shows the tickets page by page, narrowed by customer, action and search text, all three of which
 * go to the server with each page request. A press on a card opens its sheet, and both the card
 * and the sheet delete through `askToDelete`. After a delete the row is taken out of the loaded
 * pages and the list is reloaded quietly, so the screen does not wait for the server to show the
 * change.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { ChoiceButton, ChoiceRow, countOf, Empty, fmtAmount, ListPage, TONES, type PickerOption } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import {
  deleteTicket,
  isTicketLeft,
  listTicketCodes,
  listTicketCustomers,
  listTickets,
  type HotlineTicket,
} from '../../api/hotline/tickets';
import { HOTLINE_ACCENT, HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { ALL, CustomerButton, useCustomerChoice } from '../../shared/customer_choice';
import { nameOf, TicketCard } from './ticket_card';
import { TicketSheet } from './ticket_sheet';

const TITLE = 'Tickets Manager';
const PAGE_SIZE = 50;
const FAVOURITE = screenFav('HotlineTickets', {
  label: TITLE,
  glyph: HOTLINE_GLYPHS.tickets,
  color: HOTLINE_COLORS.tickets,
});

/** The incidents that the server has noticed on the customers' fleets. */
export function HotlineTicketsScreen() {
  const t = useT();
  const customer = useCustomerChoice(listTicketCustomers);
  const codes = useChoices(listTicketCodes);
  const [codeId, setCode] = useState(ALL);
  const search = useSearch();
  // The page requests and the check after a delete both use this object, so they look at the same
  // selection of tickets.
  const filter = { customer: customer.id, codeId, query: search.wanted };
  // The key repeats the three values of `filter`. A new filter has to be added in both places, or
  // the pages would not follow it.
  const tickets = usePages(
    [customer.id, codeId, search.wanted],
    ({ start, limit }) => listTickets({ ...filter, start, limit }),
    { size: PAGE_SIZE, keyOf: ({ id }) => id },
  );
  useReloadOnFocus(tickets);
  // Several deletes may run side by side; each carries its ticket's id as `key` to tell them
  // apart.
  const { write } = useWrite({ parallel: true });
  // The ticket itself and not its id, so the sheet keeps its content even when a reload drops the
  // row from the list.
  const [opened, setOpened] = useState<HotlineTicket>();

  // Only the pages read so far. With 50 of 120 loaded the subtitle reads 50/120, and Open and
  // Solved add up to 50, not to 120.
  const loaded = tickets.data ?? [];
  const solved = loaded.filter(({ solv }) => solv).length;
  // `ALL` leads the list as the choice that lifts the filter, and is also what `codeId` starts
  // with.
  const actions = [
    { value: ALL, label: 'All actions' },
    ...codes.options.map(({ id, descript }) => ({ value: id, name: descript })),
  ] satisfies PickerOption<number>[];

  // `removeRecord` gets two calls: the delete itself, and `isTicketLeft` with the filter of this
  // render, which looks the ticket up afterwards.
  const askToDelete = (ticket: HotlineTicket) =>
    write(
      () =>
        removeRecord(
          () => deleteTicket(ticket.id),
          () => isTicketLeft(ticket, filter),
        ),
      {
        ask: {
          title: t('Delete'),
          text: t('Delete this ticket? This cannot be undone.'),
          accept: t('Delete'),
          danger: true,
        },
        key: String(ticket.id),
        about: nameOf(ticket, t),
        title: t('Hotline'),
        refused: 'Could not delete',
        ended: tickets.reloadQuietly,
        // Compared by id and not by object, since a reload in the meantime may have put new
        // objects in the rows.
        done: () => tickets.change((rows) => rows.filter(({ id }) => id !== ticket.id)),
      },
    );

  return (
    <ListPage
      title={t(TITLE)}
      subtitle={() =>
        [`${loaded.length}/${tickets.total ?? '…'}`, customer.id !== ALL && customer.name].filter(Boolean).join(' · ')
      }
      favourite={FAVOURITE}
      figures={[
        { label: 'Tickets', value: countOf(tickets), apart: true },
        { label: 'Open', value: fmtAmount(loaded.length - solved), color: HOTLINE_ACCENT },
        { label: 'Solved', value: fmtAmount(solved), color: TONES.darkGreen },
      ]}
      of={tickets}
      filter={{
        rows: loaded,
        chips: (
          <ChoiceRow>
            <CustomerButton of={customer} />
            <ChoiceButton
              label="Actions"
              glyph={HOTLINE_GLYPHS.filter}
              shown={codes.options.find(({ id }) => id === codeId)?.descript ?? t('All actions')}
              options={actions}
              value={codeId}
              onChange={setCode}
              onOpen={codes.retry}
              searchable
            />
          </ChoiceRow>
        ),
      }}
      search={search.field}
      placeholder={t('Search a plate or a value...')}
      live
      renderCard={(ticket) => (
        <TicketCard ticket={ticket} onPress={() => setOpened(ticket)} onDelete={() => askToDelete(ticket)} />
      )}
      empty={
        <Empty
          glyph={HOTLINE_GLYPHS.tickets}
          title={t('No ticket')}
          subtitle={t('No incident recorded for this filter.')}
        />
      }
    >
      {opened && (
        <TicketSheet
          ticket={opened}
          onDelete={() => {
            // The sheet goes first, so that the question does not come up over it. `opened` still
            // holds the ticket on the next line: setting state does not change the constant of
            // this render.
            setOpened(undefined);
            askToDelete(opened);
          }}
          onClose={() => setOpened(undefined)}
        />
      )}
    </ListPage>
  );
}
