/** What the platform's servers can be asked and told. */
import { DEVICE_TYPES } from '../answers/trackers/device_types';
import { managedAccounts } from '../answers/trackers/managed';
import { OPERATOR } from '../world/accounts';
import { dateText } from '../world/clock';
import { HOUR, MINUTE } from '../world/days';
import { perWorld } from '../world/kept';
import { chance } from '../world/random';
import { devicesOf } from './devices';
import { cutAllLinks, linkOf } from './links';
import { airtimeLines, countLines, failedLines, loadLines, poolLines, SERVERS } from './pool';
import type { Asked } from './types';

/**
 * State that outlasts a single command: mdebugmode sets the flag, mgeterrors prints the log and
 * mzaperrors empties it. The entries are dated back from the world's beginning, oldest first.
 */
export const serverOf = perWorld(({ began }) => ({
  debug: false,
  errors: [
    [began - 5 * HOUR, 'SmsGateway: the modem on port 3 gave no answer, next one taken'],
    [began - 2 * HOUR, 'GeoCoder: 14 addresses not found, asked again later'],
    [began - 9 * MINUTE, 'TX listener: 3 bytes too many from 10.77.4.18, connection closed'],
  ] as [at: number, text: string][],
}));

export const isOperator = ({ session }: Pick<Asked, 'session'>) => session.account.id === OPERATOR;

type Command = (asked: Asked, rest: string) => void;

/**
 * The check comes before the command, so for anybody else nothing of it runs and the ERROR line is
 * the whole answer.
 */
const forOperator =
  (command: Command): Command =>
  (asked, rest) =>
    isOperator(asked) ? command(asked, rest) : asked.say('ERROR: only the operator may do this');

/**
 * Wraps a function that only gathers lines. All of them are made before the first is said, and
 * whatever follows the command's name is dropped.
 */
const each =
  (lines: (asked: Asked) => string[]): Command =>
  (asked) =>
    lines(asked).forEach((line) => asked.say(line));

/** Connected trackers of each account that this person looks after. */
const counts = ({ now, session, world }: Asked) =>
  managedAccounts({ account: session.account, world }).map((account) => {
    const devices = devicesOf(session, world.fleet(account));
    return { account, total: devices.length, on: devices.filter((one) => linkOf(world, one, now).linked).length };
  });

/**
 * Both restarts differ only in their word and in the `longest` they hand to cutAllLinks. The
 * second line has its own delay of 3 seconds and doesn't wait for the links.
 */
const restartAll = (word: string, longest: number) =>
  forOperator(({ now, say, world }) => {
    cutAllLinks(world, now, longest);
    say(`[${word}] All devices, pending`);
    say(`[${word}] done, the devices are coming back`, 3000);
  });

export const SERVER_COMMANDS: Record<string, Command> = {
  mpool: forOperator(each(({ now, world }) => poolLines(world, now))),
  mfailed: each(({ session, world }) => failedLines(world, session)),
  mairtime: each(({ now, session, world }) => airtimeLines(world, session, now)),
  mram: forOperator(
    each(({ now }) => {
      // Read once, so that the figures of all servers belong to the same moment.
      const load = loadLines(now);
      return SERVERS.filter(({ share }) => share).map(({ ip, name }) => {
        // Finds a figure by the start of its line and takes what follows the first ": ", so this
        // depends on the exact wording of loadLines.
        const of = (label: string) => load.find((line) => line.startsWith(`+++RAM ${ip} ${label}:`))?.split(': ')[1];
        return `[RAM] ${name}: ${of('used')} used of ${of('max')}`;
      });
    }),
  ),
  mtasks: each(({ now }) =>
    ['Report schedules', 'Odometer rebuild', 'Address lookups', 'Mail queue'].map((name, index) => {
      // Dividing by 20,000 keeps the number still for 20 seconds, however often somebody asks. A
      // chance of 0.5 gives 6 waiting; one below 1/12 gives 0, shown as idle.
      const waiting = Math.floor(chance(Math.floor(now / 20_000), index, 721) * 12);
      return `[TASKS] ${name}: ${waiting ? `${waiting} waiting` : 'idle'}`;
    }),
  ),
  mcount: each((asked) => {
    // Said at once, while the lines below are only returned, so the operator reads the totals of
    // the servers before those of the accounts.
    if (isOperator(asked)) countLines(asked.world, asked.now).forEach((line) => asked.say(line));
    return counts(asked).map(({ account, on, total }) => `[COUNT] #${account.id} ${account.company}: ${on} / ${total}`);
  }),
  musers: each(({ session, world }) =>
    managedAccounts({ account: session.account, world }).map(
      ({ company, id, locked, user }) => `[CLIENTS] #${id} ${company || user}${locked ? ' (locked)' : ''}`,
    ),
  ),
  mdrivers: each(() =>
    DEVICE_TYPES.map(({ listener, name, port }) => `[GPS_DRIVERS] ${listener}, port ${port}: ${name}`),
  ),
  msat: each(() => ['[SAT] Satellite link: standing by, no position waits']),
  mgeterrors: each(({ world }) => {
    const { errors } = serverOf(world);
    return errors.length ? errors.map(([at, text]) => `[ERROR] ${dateText(at)} ${text}`) : ['[ERROR] The log is empty'];
  }),
  mdebugmode: forOperator(({ say, world }, rest) => {
    // Only "1" switches it on; anything else, even nothing, switches it off.
    const debug = rest.trim() === '1';
    serverOf(world).debug = debug;
    say(`[DEBUG] ${debug ? 'on' : 'off'}`);
  }),
  mrebootall: restartAll('REBOOT_ALL', 45_000),
  mreset: restartAll('RESET', 12_000),
  mrebuild: forOperator(({ say }) => {
    say('[REBUILD] Odometers, pending');
    say('[REBUILD] Odometers: done', 5000);
  }),
  mpurgeaccounts: forOperator(({ say }) => say('[PURGE] Logs of all accounts: done')),
  mzaperrors: forOperator(({ say, world }) => {
    const { errors } = serverOf(world);
    // The number has to be told before the next line, which empties the very array that serverOf
    // keeps; a new array assigned here would leave the log full.
    say(`[DELETE_ERRORS] ${errors.length} entries deleted`);
    errors.length = 0;
  }),
};
