/** The servers through which the platform sends its mail. None leaves the demonstration. */
import { merge, type Answers } from '../../context';
import { dateText } from '../../world/clock';
import { HOUR } from '../../world/days';
import { perWorld } from '../../world/kept';
import { managing, recordAnswers, switched } from '../messaging/records';
import { isTaken, removeUnused } from './shared_records';

/**
 * Brings the text of a request, and of the hosts below, into the form that is kept. Missing text
 * becomes ''; a port that is missing or no number becomes 0, while '587' becomes 587.
 */
const readHost = (given: Readonly<Record<string, string | undefined>>) => ({
  maileraddress: given.maileraddress ?? '',
  smtphost: given.smtphost ?? '',
  smtpport: Number(given.smtpport) || 0,
  smtpuser: given.smtpuser ?? '',
  smtppassw: given.smtppassw ?? '',
  active: switched(given.active),
  modssl: switched(given.modssl),
});

/**
 * The logged times count back from the start of the world, so the failures lie 3 and 400 hours
 * before it whenever the demonstration begins.
 */
const hostsOf = perWorld(({ began }) => [
  {
    id: 1,
    name: 'Reports',
    used: true,
    last_log: '',
    ...readHost({
      maileraddress: 'reports@platform.example',
      smtphost: 'smtp.platform.example',
      smtpport: '587',
      smtpuser: 'reports',
      smtppassw: 'kept-as-it-is',
      active: 'on',
      modssl: 'on',
    }),
  },
  {
    id: 2,
    name: 'Alerts',
    used: true,
    last_log:
      'Mailbox full: night.desk@fleet.example<br>452 4.2.2 The recipient’s mailbox is over its quota<BR/>' +
      `Tried 3 times, given up at ${dateText(began - 3 * HOUR)}`,
    ...readHost({
      maileraddress: 'alerts@platform.example',
      smtphost: 'smtp.platform.example',
      smtpport: '465',
      smtpuser: 'alerts',
      smtppassw: 'another-secret',
      active: 'on',
      modssl: 'on',
    }),
  },
  {
    id: 3,
    name: 'Relay in the server room',
    used: false,
    last_log: `Connection refused: 10.0.0.25:25<br>${dateText(began - 400 * HOUR)}`,
    ...readHost({ maileraddress: 'noreply@platform.example', smtphost: '10.0.0.25', smtpport: '25' }),
  },
]);

/**
 * The list sends copies without `used`, which only serves to refuse the deletion of a host in use.
 */
export const mailHostAnswers: Answers = merge(
  {
    'plug/EmailHostsEdit/list': managing(({ world }) => ({
      rows: hostsOf(world).map(({ used: _, ...host }) => ({ ...host })),
    })),
  },
  recordAnswers(
    'plug/EmailHostsEdit',
    ({ world }) => hostsOf(world),
    (context, known) => {
      // A host is not compared with itself: host 2 may be saved again as "Alerts", but a new host
      // named " alerts" is refused, since case and outer spaces do not count.
      if (isTaken(context, hostsOf(context.world))) return '_REC_EXISTS_';
      // A request cannot set these two: they come from the known host, and a new one starts unused
      // with an empty log.
      return { ...readHost(context.params), used: known?.used ?? false, last_log: known?.last_log ?? '' };
    },
    (context, host) => removeUnused(hostsOf(context.world), host, host.used),
  ),
);
