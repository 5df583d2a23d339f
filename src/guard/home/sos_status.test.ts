import { INITIAL_STATE } from '../engine/state';
import { sosStatus } from './sos_status';

const RAISED = '2026-03-05T14:07:00.000Z';
const sos = (state: 'QUEUED' | 'SENT' | 'CLOSED') => ({ client_uuid: 's1', device_ts: RAISED, state, alarm_id: 'a1' });
const SENT = '2026-03-06T06:02:00.000Z';
const item = { id: 's1', kind: 'sos', payload: {}, createdAt: 0, attempts: 0, nextAttemptAt: 0, state: 'PENDING' };
const alarm = (id: string, state: string, raised_at: string) =>
  ({ profile: { open_sos: { id, state, raised_at } } }) as object;
const later = (minutes: number) => Date.parse(RAISED) + minutes * 60_000;
const at = (minutes: number) => new Date(later(minutes)).toISOString();

test.each([
  ['no SOS', {}, undefined],
  ['still looking for its position', { sos: sos('QUEUED') }, { stage: 'sending' }],
  ['no network', { sos: sos('QUEUED'), online: false, outbox: [item] }, { stage: 'waiting' }],
  ...(
    [
      ['NETWORK', 'waiting'],
      ['SERVER_ERROR', 'failing'],
      ['NOT_AUTHENTICATED', 'signed_out'],
    ] as const
  ).map(([lastCode, stage]) => {
    const outbox = [{ ...item, attempts: 1, lastCode }];
    return [lastCode, { sos: sos('QUEUED'), outbox }, { stage }] as const;
  }),
  ['refused', { sos: sos('QUEUED'), online: false, outbox: [{ ...item, state: 'DEAD' }] }, { stage: 'refused' }],
  ['delivered', { sos: sos('SENT') }, { stage: 'sent', raisedAt: RAISED }],
  [
    'open, but sent only the next morning',
    { sos: { ...sos('SENT'), sent_at: SENT }, ...alarm('a1', 'NEW', SENT) },
    { stage: 'sent', raisedAt: RAISED, sentAt: SENT },
  ],
  [
    'taken in hand',
    { sos: sos('SENT'), ...alarm('a1', 'ACKNOWLEDGED', at(1)) },
    { stage: 'handled', raisedAt: RAISED },
  ],
  [
    'an earlier one was taken in hand, not this one',
    { sos: sos('SENT'), ...alarm('a0', 'ACKNOWLEDGED', at(-60)) },
    { stage: 'sent', raisedAt: RAISED },
  ],
  ['called again', { sos: sos('SENT'), ...alarm('a1', 'NEW', at(-9)) }, { stage: 'sent', raisedAt: RAISED }],
  ['raised on another phone', alarm('a2', 'NEW', at(0)), { stage: 'sent', raisedAt: at(0) }],
  ['closed', { sos: sos('CLOSED'), profileAt: later(30) }, { stage: 'closed', raisedAt: RAISED }],
  ['closed the day before', { sos: sos('CLOSED'), profileAt: later(24 * 60) }, undefined],
])('what the guard is told of an SOS: %s', (_, known, told) => {
  expect(sosStatus({ ...INITIAL_STATE, ...(known as object) })).toEqual(told);
});
