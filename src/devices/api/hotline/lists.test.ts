import { useDemoServer } from '@/core/testing';

import { listGprsDevices, requestQuickLocation } from './gprs';
import { deleteTicket, listTickets } from './tickets';

const server = useDemoServer();

test('only true, "true" and the number 1 stand for a tracker that is connected', async () => {
  const sent = [true, 'true', 1, '1', 0, 'false', null];
  server.reply('GprsViewer', { rows: sent.map((linked, id) => ({ id, linked })) });
  const { rows } = await listGprsDevices();
  expect(rows.map(({ linked }) => linked)).toEqual([true, true, true, false, false, false, false]);
});

test.each([
  [{ totalCount: 0, total: 25, rows: [{ id: 1 }] }, 0, 0],
  [{ total: '25', rows: [{ id: 1 }] }, 25, 25],
  [{ rows: [{ id: 1 }] }, 1, 0],
])('%j has %d devices or %d tickets', async (reply, devices, tickets) => {
  server.reply('GprsViewer', reply);
  server.reply('TicketViewer', reply);
  expect((await listGprsDevices()).total).toBe(devices);
  expect((await listTickets()).total).toBe(tickets);
});

test('a filter that names no customer asks for all, and customer 0 for that one', async () => {
  await server.signIn();
  await listTickets({});
  await listTickets({ customer: 0, limit: 0 });
  expect(server.asked('TicketViewer').map(({ params }) => [params.customer, params.limit])).toEqual([
    ['-1', '100'],
    ['0', '100'],
  ]);
});

test('a ticket of an unknown kind counts as the last one, and one without a kind as unknown', async () => {
  server.reply('TicketViewer', { rows: [{ type: 9 }, { type: 'x' }, { type: '2' }, { type: -1 }] });
  expect((await listTickets()).rows.map(({ type }) => type)).toEqual([4, 0, 2, 0]);
});

test('a ticket is solved only by a real date', async () => {
  const sent = ['2026-03-01 08:00:00', '', 0, false, null, '0000-00-00 00:00:00'];
  server.reply('TicketViewer', { rows: sent.map((solv) => ({ solv })) });
  expect((await listTickets()).rows.map(({ solv }) => solv)).toEqual([sent[0], '', '', '', '', '']);
});

test.each([
  [{ success: false, msg: 'Ticket locked' }, 'Ticket locked'],
  ['_NO_RIGHT_', '_NO_RIGHT_'],
  [{}, undefined],
  ['_OK_', undefined],
])('a deletion that is answered with %j fails with %s', async (reply, message) => {
  server.reply('TicketViewer', reply);
  const outcome = await deleteTicket(7).then(
    () => undefined,
    (failure: Error) => failure.message,
  );
  expect(outcome).toBe(message);
});

test('a location by SMS is asked for once, whatever becomes of the request', async () => {
  server.reply('GprsViewer', 'Busy', 503);
  await expect(requestQuickLocation(12)).rejects.toThrow();
  expect(server.asked('GprsViewer')).toHaveLength(1);
});
