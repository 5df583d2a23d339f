/** What can be said to one tracker. */
import { isConnected, trackerOf } from '../answers/trackers/managed';
import { dateText } from '../world/clock';
import { lastHeard } from '../world/days';
import { liveLine } from '../world/records';
import { findDevice, type Device } from './devices';
import { cutLink, isCutOff, linkOf } from './links';
import type { Asked } from './types';
import {
  commandsFor,
  describe,
  findCommand,
  helpLines,
  objection,
  statusOf,
  withDefaults,
  type Doing,
} from './unified';

/** How long a tracker takes to answer, an SMS to get there, and both to come back after a restart. */
const ANSWERS_IN = 1500;
const SMS_IN = 4000;
const RESTARTS_IN = 20_000;
const REDIALS_IN = 8000;

/**
 * Gathers what a command needs to run on one tracker. What it tells goes to the account that owns
 * the fleet, which needn't be the one asking.
 */
const doing = ({ now, world, tell }: Asked, device: Device, args: Record<string, string> = {}): Doing => ({
  ...device,
  now,
  args,
  tell: (line, later) => tell(device.fleet.account.id, line, later),
  // Sets the end of the cut to 1.5 s + 20 s = 21.5 s after the command. Since isCutOff() looks
  // only at that end, the tracker counts as gone at once.
  restart: () => cutLink(world, device.vehicle, now + ANSWERS_IN, RESTARTS_IN),
});

/** The fleet's own screens learn what a command has changed. */
function showChange({ now, tell, world }: Asked, { fleet, vehicle }: Device) {
  // A tracker that has just been restarted is left out, as it reports nothing until it is back.
  // The line is sent along with the command's own answer.
  if (!isCutOff(world, vehicle, now)) tell(fleet.account.id, liveLine('TRACKING', fleet, vehicle, now + 1), ANSWERS_IN);
}

type ToDevice = (asked: Asked, device: Device, say: Asked['say'], text: string) => void;

/** Finds the tracker that a line names and sees to the right to command it. Its answers begin with its index. */
const toDevice =
  (command: ToDevice, { needsLink = true, changes = true } = {}) =>
  (asked: Asked, rest: string) => {
    const [, id = '', text = ''] = /^\s*(\d*)[;#|]?(.*)$/s.exec(rest) ?? [];
    const device = findDevice(asked.world, asked.session, Number(id));
    const say: Asked['say'] = (line, later) => asked.say(`${id}|${line}`, later);
    // A tracker of somebody else gets the same answer as one that doesn't exist, since
    // findDevice() returns undefined for both.
    if (!device) return say('ERROR: unknown device');
    // Only a sub-user of level 0 is held back; a session without a sub-user passes.
    if (changes && asked.session.user?.level === 0) return say('ERROR: you may not send commands');
    if (needsLink && !linkOf(asked.world, device.vehicle, asked.now).linked) {
      const heard = lastHeard(device.vehicle, asked.now);
      return say(`ERROR: not connected, last heard ${heard ? dateText(heard) : 'never'}`);
    }
    command(asked, device, say, text);
  };

/** Trackers understand a few words of their own; recorders understand other ones. */
function ownWords(text: string, what: Doing): string {
  const word = text.trim().toUpperCase();
  // The word must end there: "status" and "STATUS#" match, "STATUSES" doesn't.
  if (/^(STATUS|PARAM|WHERE|GETSTATUS)\b/.test(word)) return `+OK ${statusOf(what)}`;
  if (/^(VERSION|GETVER)\b/.test(word)) return `+OK ${findCommand('VERSION')?.run?.(what)}`;
  if (/^(RESET|REBOOT)\b/.test(word)) {
    // Takes effect when the words are read, though the caller delays the answer.
    what.restart();
    return '+OK restarting';
  }
  // Any setting with a value is accepted, and its name is confirmed: "SET;A" gives "+OK SET
  // stored". "SET=" without a value is a bad command.
  return /^[A-Z_]+[;,=:#]\S/.test(word) ? `+OK ${word.split(/[;,=:#]/)[0]} stored` : `ERROR: bad command "${text}"`;
}

export const DEVICE_COMMANDS: Record<string, (asked: Asked, rest: string) => void> = {
  mposition: toDevice((asked, device, say) => {
    say('position requested, pending');
    say(`+OK ${findCommand('LOCATE')?.run?.(doing(asked, device))}`, ANSWERS_IN);
  }),
  minfo: toDevice(
    ({ now }, { fleet, vehicle }, say) => {
      const tracker = trackerOf(fleet, vehicle);
      const { carrier = '', model = '', sim = '', type = '' } = tracker ?? {};
      const heard = lastHeard(vehicle, now);
      say(`[${vehicle.imei}] ${type} ${model}, ${vehicle.tag}, ${vehicle.brand} ${vehicle.model}`);
      say(`SIM ${sim} (${carrier}), account #${fleet.account.id} ${fleet.account.company}`);
      // Goes by isConnected() on the tracker's record, not by linkOf(), which decides whether the
      // other commands get through.
      const state = tracker && isConnected(tracker, now) ? 'connected' : 'not connected';
      say(`${state}, last heard ${heard ? dateText(heard) : 'never'}`);
    },
    { needsLink: false, changes: false },
  ),
  mrestart: toDevice((asked, device, say) => {
    say('restart sent, pending');
    doing(asked, device).restart();
  }),
  mdisconnect: toDevice(({ now, world }, { vehicle }, say) => {
    // Cuts from this moment for 8 s. Clients that list the tracker see it go and return through
    // their own advance().
    cutLink(world, vehicle, now, REDIALS_IN);
    say('+OK link closed');
  }),
  mcmd: toDevice((asked, device, say, text) => {
    const command = text.replaceAll('@@', ';');
    say(`> ${command}`);
    say(ownWords(command, doing(asked, device)), ANSWERS_IN);
  }),
  msend: toDevice(
    (asked, device, say, text) => {
      // An SMS needs no link, so this also reaches a tracker that isn't connected, and its answer
      // takes 4 s instead of 1.5 s.
      const sim = trackerOf(device.fleet, device.vehicle)?.sim;
      say(`SMS to ${sim}: ${text}, pending`);
      say(`SMS from ${sim}: ${ownWords(text, doing(asked, device))}`, SMS_IN);
    },
    { needsLink: false },
  ),
  mucm: unified,
};

function unified(asked: Asked, rest: string) {
  const { now, say, session, world } = asked;
  // The form is name, index, then parameters as key=value. HELP names no tracker and is answered
  // before one is looked up.
  const [name = '', id = '', ...given] = rest.split(';');
  if (name === 'HELP') return helpLines().forEach((line) => say(line));
  const device = findDevice(world, session, Number(id));
  if (!device) return say(`UCM Error: unknown device ${id}`);
  const { fleet, vehicle } = device;
  const { linked } = linkOf(world, vehicle, now);
  const type = trackerOf(fleet, vehicle)?.type ?? '';
  // Without a link the list is empty rather than an error, so CAPJSON still answers and just
  // offers no commands.
  const commands = linked ? commandsFor(vehicle, type) : [];
  if (name === 'CAPJSON') {
    const driver = type === 'OBD' ? null : type === 'MDVR' ? 'DV' : 'TX';
    say(`UCMCAP ${id} ${JSON.stringify({ driver, commands: commands.map(describe) })}`);
    // Asking for the capabilities is what starts a test. It comes before the check of the level,
    // so a sub-user who may not send commands can do it too.
    return asked.tests(device);
  }
  const command = findCommand(name);
  if (!command) return say(`UCM Error: unknown command ${name}`);
  if (session.user?.level === 0) return say('UCM Error: you may not send commands');
  if (!linked) return say(`UCM Error: device → ${id} is not connected`);
  // Compares the objects themselves, so commandsFor() has to hand out the same ones as
  // findCommand().
  if (!commands.includes(command)) return say(`UCM Error: ${name} is not supported by → ${id} (${type})`);
  // The text of a raw command may hold what otherwise separates parameters.
  const pairs = name === 'RAW_TEXT' ? [given.join(';')] : given;
  // Splits each parameter at its first "=" only: "text=a=b" gives text the value "a=b", and "n"
  // alone gives an empty value.
  const args = withDefaults(
    command,
    Object.fromEntries(pairs.map((pair) => [pair.split('=')[0]?.trim(), pair.split('=').slice(1).join('=').trim()])),
  );
  const wrong = objection(command, args);
  if (wrong) return say(`UCM Error: ${name} → ${id} ${wrong}`);
  say(`UCM ${name} ${id} pending`);
  try {
    // Raw text is answered by the tracker's own words, which take precedence over the result of
    // run() below.
    const answer = name === 'RAW_TEXT' ? ownWords(args.text ?? '', doing(asked, device)) : '';
    const done = command.run?.(doing(asked, device, args)) ?? 'done';
    say(`UCM ${name} ${id} ${answer || `+OK ${done}`}`, ANSWERS_IN);
    showChange(asked, device);
  } catch (error) {
    // A command that throws still gets its answer after "pending", and the fleet's screens are
    // told of no change.
    say(`UCM ${name} ${id} ERROR: ${error instanceof Error ? error.message : 'failed'}`, ANSWERS_IN);
  }
}
