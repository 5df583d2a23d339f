/** SMS through the account's own gateway devices. No SMS leaves the demonstration. */
import { merge, NO_RIGHT, refused } from '../../context';
import { dateText } from '../../world/clock';
import { HOUR } from '../../world/days';
import { perAccount } from '../../world/kept';
import { campaignAnswers } from './campaigns';
import { templateAnswers } from './templates';

/**
 * The first entry also serves as the default for a message that names no device, so the order
 * matters and the first should stay online.
 */
const DEVICES = [
  { id: 1, name: 'Office, Akwa', device_serial: 'GW-8F21C0', online: true },
  { id: 2, name: '', device_serial: 'GW-77A19E', online: true },
  { id: 3, name: 'Night desk', device_serial: 'GW-30D4B2', online: false },
];

/**
 * An optional plus and 7 to 15 digits, with nothing between them: a number written with spaces is
 * refused.
 */
const PHONE = /^\+?\d{7,15}$/;

/** Newest first. */
const logOf = perAccount(({ account, world }) =>
  account.vehicles > 10
    ? [
        sent(2, 'delivered', '+237677412058', 'Please call the office as soon as you have parked safely.', -2),
        sent(1, 'failed', '+237690000100', 'Your fuel card has been topped up.', -5),
      ].map(({ hours, ...row }) => ({ ...row, sent_at: dateText(world.began + hours * HOUR) }))
    : [],
);

/**
 * The hours count from the beginning of the world, negative for earlier. They are turned into
 * sent_at by logOf and do not reach the row.
 */
function sent(id: number, status: 'sent' | 'delivered' | 'failed', to: string, text: string, hours: number) {
  return { id, status, to, text, device_serial: 'GW-8F21C0', hours };
}

export const answers = merge(templateAnswers, campaignAnswers, {
  'plug/SmsDevices/list': ({ account }) => ({ rows: account.vehicles > 10 ? DEVICES : [] }),
  'plug/ShortsMessages/dosms': ({ fleet, manages, now, params: { to = '', text = '', device_serial } }) => {
    if (!manages) return NO_RIGHT;
    if (!PHONE.test(to)) return refused('Invalid phone number');
    if (!text.trim()) return refused('The message is empty');
    // A missing or empty serial finds no device but is no error; it passes both checks below and
    // takes the first device.
    const device = DEVICES.find((one) => one.device_serial === device_serial);
    if (device_serial && !device) return refused('This gateway device does not exist');
    if (device && !device.online) return refused(`${device.name} is not connected`);
    const log = logOf(fleet);
    const serial = device_serial || DEVICES[0]!.device_serial;
    // Numbering by length works because rows are only added here: after the two seeded ones comes
    // 3, in an empty log 1. A new row keeps the status sent.
    const row = {
      id: log.length + 1,
      status: 'sent' as const,
      to,
      text,
      device_serial: serial,
      sent_at: dateText(now),
    };
    // Put in front, since the list is cut from the log without sorting.
    log.unshift(row);
    return { success: true, message: '' };
  },
  'plug/SmsLogs/list': ({ fleet, params: { status, query = '', start, limit } }) => {
    // Number and text are searched as one string, regardless of case, so a query may match either
    // of them.
    const found = logOf(fleet).filter(
      (row) =>
        (!status || row.status === status) && `${row.to} ${row.text}`.toLowerCase().includes(query.toLowerCase()),
    );
    // A start that is missing or no number means the first row, and a limit that is missing or 0
    // means 200.
    const first = Number(start) || 0;
    return { rows: found.slice(first, first + (Number(limit) || 200)) };
  },
});
