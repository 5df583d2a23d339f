import { integer } from '@/core/server/read';
import { createStore } from '@/core/state/store';
import { compareNames } from '@/kit/values/order';

import { CONSOLE_MAX, ConsoleText } from './console_text';
import { isDeviceLine, readDevice } from './device_lines';
import { fieldsOf } from './line_fields';
import { readServer } from './pool_lines';
import { Table } from './table';
import type { AdminServer, AdminSnapshot, AdminVehicle, SystemStatusEntry } from './types';

const MOST_UNITS = 200;
/** Screens draw no more often than this, however many lines come. */
const PUBLICATION_INTERVAL = 100;

/** What is kept in no table. */
type Facts = Pick<AdminSnapshot, 'status' | 'isAdmin' | 'totalConnected' | 'failedLogins' | 'airtimeChecks'>;

const FACTS: Facts = { status: 'idle', isAdmin: false, totalConnected: 0, failedLogins: [], airtimeChecks: [] };
const EMPTY: AdminSnapshot = {
  ...FACTS,
  servers: [],
  vehicles: [],
  systemStatus: [],
  console: [],
  consoleBytes: 0,
  consoleMax: CONSOLE_MAX,
  version: 0,
};

/** What the server's lines have told, published to the screens a few times a second. */
export class ServerBoard {
  private readonly servers = new Table<string, AdminServer>();
  /** By address; a server may be counted before it is named. */
  private readonly counts = new Map<string, number>();
  private unsorted: readonly AdminServer[] = [];
  private sorted: readonly AdminServer[] = [];
  private readonly vehicles = new Table<number, AdminVehicle>();
  private readonly systemStatus = new Table<string, SystemStatusEntry>();
  private readonly console = new ConsoleText();
  private facts = FACTS;

  private readonly published = createStore(EMPTY);
  private isChanged = false;
  private publication: ReturnType<typeof setTimeout> | undefined;

  readonly getSnapshot = this.published.get;
  readonly subscribe = this.published.subscribe;

  /** As it is now; the snapshot may be a moment behind. */
  get status() {
    return this.facts.status;
  }

  /** Takes a line that has a form of its own; gives false for free text. */
  read(line: string): boolean {
    const kind = line.slice(0, 3);
    if (kind === '+++') this.readPool(fieldsOf(line, ' '));
    else if (kind === '***') this.readTyped(line.slice(3));
    else if (isDeviceLine(kind)) {
      const device = readDevice(kind, line);
      if (device && this.vehicles.put(device.vindex, device)) this.publish();
    } else return false;
    return true;
  }

  set(facts: Partial<Facts>) {
    const names = Object.keys(facts) as (keyof Facts)[];
    if (names.every((name) => facts[name] === this.facts[name])) return;
    this.facts = { ...this.facts, ...facts };
    this.publish();
  }

  pushConsole(line: string) {
    this.console.push(line);
    this.publish();
  }

  readonly clearConsole = () => {
    this.console.clear();
    this.publish();
  };
  readonly clearFailed = () => this.set({ failedLogins: [] });
  readonly clearAirtime = () => this.set({ airtimeChecks: [] });

  clearVehicles() {
    this.vehicles.clear();
    this.publish();
  }

  clear() {
    this.servers.clear();
    this.counts.clear();
    this.vehicles.clear();
    this.systemStatus.clear();
    this.console.clear();
    this.set({ totalConnected: 0, failedLogins: [], airtimeChecks: [] });
  }

  private readPool(words: readonly string[]) {
    const ip = words[1];
    if (ip) this.putServer(ip, readServer(words));
  }

  private putServer(ip: string, fields: Partial<AdminServer>) {
    const known = this.servers.get(ip) ?? { ip, name: ip, online: false, count: this.counts.get(ip) };
    if (this.servers.put(ip, { ...known, ...fields })) this.publish();
  }

  private readTyped(line: string) {
    const [type, value] = splitAt(line, '=');
    switch (type) {
      case 'CNT':
        return this.readCount(value);
      case 'FAILED': {
        const [unitId = '', devType = '', accName = '', accCountry = ''] = fieldsOf(value, '|');
        const failedLogins = withUnit(this.facts.failedLogins, { unitId, devType, accName, accCountry });
        return failedLogins && this.set({ failedLogins });
      }
      case 'AIRTIMECHECK': {
        const [unitId = '', devType = ''] = fieldsOf(value, '|');
        const airtimeChecks = withUnit(this.facts.airtimeChecks, { unitId, devType });
        return airtimeChecks && this.set({ airtimeChecks });
      }
      case 'PLUG':
      case 'DRV':
      case 'STS': {
        const [name, total] = splitAt(value, '=').map((part) => part.trim()) as [string, string];
        const entry = { type, name, total: integer(total), active: true };
        if (name && this.systemStatus.put(`${type}:${name}`, entry)) this.publish();
      }
    }
  }

  private readCount(value: string) {
    const [ip = '', count] = value.split(':');
    if (count === undefined) {
      this.set({ totalConnected: integer(value) || this.facts.totalConnected });
      return;
    }
    this.counts.set(ip, integer(count));
    if (this.servers.get(ip)) this.putServer(ip, { count: integer(count) });
    this.set({ totalConnected: [...this.counts.values()].reduce((sum, one) => sum + one, 0) });
  }

  /** The first change shows at once; those that follow wait together. */
  private publish() {
    this.isChanged = true;
    this.publication ??= setTimeout(this.deliver, 0);
  }

  private readonly deliver = () => {
    this.publication = this.isChanged ? setTimeout(this.deliver, PUBLICATION_INTERVAL) : undefined;
    if (!this.isChanged) return;
    this.isChanged = false;
    this.published.set({
      ...this.facts,
      servers: this.sortedServers(),
      vehicles: this.vehicles.list(),
      systemStatus: this.systemStatus.list(),
      console: this.console.list(),
      consoleBytes: this.console.size,
      consoleMax: CONSOLE_MAX,
      version: this.published.get().version + 1,
    });
  };

  private sortedServers() {
    const servers = this.servers.list();
    if (servers !== this.unsorted) {
      this.unsorted = servers;
      this.sorted = [...servers].sort((one, other) => compareNames(one.name, other.name));
    }
    return this.sorted;
  }
}

/** The text before the first mark and the one after it. */
function splitAt(line: string, mark: string): [string, string] {
  const at = line.indexOf(mark);
  return at < 0 ? [line, ''] : [line.slice(0, at), line.slice(at + mark.length)];
}

/** The units with a new one before them; undefined when it is known already. */
function withUnit<Unit extends { unitId: string }>(units: readonly Unit[], unit: Unit) {
  if (!unit.unitId || units.some(({ unitId }) => unitId === unit.unitId)) return undefined;
  return [unit, ...units].slice(0, MOST_UNITS);
}
