/** How a vehicle spends its days; with its index this gives every position it ever had or will have. */
export interface Habit {
  /** Hours from midnight UTC at which its shift, and with it its own day, begins. */
  begins: number;
  /** How long the shift lasts; 0 for one that never leaves. */
  hours: number;
  /** Working days a week, from Monday on. */
  days: 5 | 6 | 7;
  /** Shortest and longest stop, in minutes. */
  stops: readonly [number, number];
  /** Part of the legs driven too fast. */
  hasty: number;
  /** Minutes from one departure to the next, for one that goes to and fro by a timetable. */
  every?: number;
}

/** A time during which the engine was cut; the plan waits for it. */
export interface Hold {
  from: number;
  to?: number;
}

export interface CarLock {
  armed: number;
  door: number;
  hood: number;
  siren: number;
  locked: number;
}

export interface CameraUnit {
  /** Speaks the JT/T protocol, and starts each camera by itself. */
  jtt: boolean;
  /** Bit n-1: channel n has a camera. */
  mask: number;
  /** Takes some seconds to start its live pictures. */
  sleeps: boolean;
  /** Names a recording by its span of time, not as a file. */
  spans: boolean;
  /** Never answers, though the vehicle's tracker does. */
  offline?: boolean;
  recordsAlways?: boolean;
  /** Notices something on every drive, and checks its sensor at midnight. */
  watchful?: boolean;
  /** Notices something every few minutes, so that its folder always holds this many files. */
  keptFiles?: number;
}

export interface Vehicle {
  vindex: number;
  account: number;
  tag: string;
  tag2: string;
  type: string;
  brand: string;
  model: string;
  year: number;
  country: string;
  group: number;
  driver: number;
  /** Who drove it before, the first one first. */
  formerDrivers?: { driver: number; name: string; until: number }[];
  /** The speed limit set on the tracker, 0 for none. */
  maxSpeed: number;
  imei: string;
  can: string;
  cameras: number;
  /** Where its camera unit differs from the usual; see `unitOf`. */
  unit?: Partial<CameraUnit>;
  immobiliser: boolean;
  carAlarm: boolean;
  habit: Habit;
  /** Crossings that it calls at; the first one is its depot. */
  calls: readonly number[];
  tank: number;
  /** Litres for 100 km. */
  thirst: number;
  /** Kilometres at the start of the vehicle's day `odometerDay`. */
  odometer: number;
  odometerDay: number;
  holds: Hold[];
  /** Never out of reach of the mobile network. */
  steady?: boolean;
  /** Since when its tracker has been silent. */
  silentFrom?: number;
  /** An alarm that nobody has dealt with yet. */
  standing?: { code: number; from: number };
  /** Alarms that somebody set off by hand, such as with the SOS button. */
  raised?: { code: number; at: number }[];
  outputs: [number, number, number, number];
  lock: CarLock;
  fuelManaged: number;
  tankEmpty: number;
  tankFull: number;
}

export interface Group {
  id: number;
  name: string;
}

export interface Driver {
  id: number;
  name: string;
  phone: string;
  /** One of the fleet's driver groups, 0 for none. */
  group: number;
  /** See `papersOf`. */
  papers?: DriverPapers;
}

export interface DriverPapers {
  email: string;
  address: string;
  licence: string;
  /** Code of a kind of licence. */
  category: number;
  /** When the licence was issued and when it ends, as "2026-03-11". */
  issued: string;
  expires: string;
  badge: string;
  /** His number in the payroll. */
  staffNumber: string;
  notes: string;
  /** File name of his picture, "" for none. */
  photo: string;
}
