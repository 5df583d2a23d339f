export type AdminStatus = 'idle' | 'connecting' | 'authenticating' | 'connected' | 'disconnected';

/** One server of the platform's pool. */
export interface AdminServer {
  ip: string;
  /** The address, until the server's own line names it. */
  name: string;
  online: boolean;
  /** Devices connected to it. */
  count?: number;
  /** Load in percent. */
  cpu?: number;
  /** Each a figure with its unit, as the server writes it. */
  ramUsed?: string;
  ramFree?: string;
  ramAlloc?: string;
  ramMax?: string;
  ramTotalFree?: string;
}

/** A device of the client account that is watched. */
export interface AdminVehicle {
  vindex: number;
  serial: string;
  /** The server's port that the device connects to. */
  port: string;
  lastupd: string;
  /** −1 while the device is not linked. */
  sckid: number;
  userid: number;
  model: string;
  sdata: string;
  tag: string;
  username: string;
  location: string;
  lastcnt: string;
  /** The device is connected to the server now. */
  linked: boolean;
}

/** A unit that tries to connect and is not let in. */
export interface FailedLogin {
  unitId: string;
  devType: string;
  accName: string;
  accCountry: string;
}

/** A unit whose SIM card lacks airtime. */
export interface AirtimeCheck {
  unitId: string;
  devType: string;
}

/** A plug-in, a driver or a figure of the server. */
export interface SystemStatusEntry {
  type: 'PLUG' | 'DRV' | 'STS';
  name: string;
  total: number;
  active: boolean;
}

/** All that the socket knows, as of one publication. What hasn't changed since the last one is the same object. */
export interface AdminSnapshot {
  status: AdminStatus;
  /** The operator's own account is signed in. */
  isAdmin: boolean;
  /** By name. */
  servers: readonly AdminServer[];
  vehicles: readonly AdminVehicle[];
  totalConnected: number;
  /** Newest first, as the next list. */
  failedLogins: readonly FailedLogin[];
  airtimeChecks: readonly AirtimeCheck[];
  systemStatus: readonly SystemStatusEntry[];
  /** Oldest line first. */
  console: readonly string[];
  consoleBytes: number;
  consoleMax: number;
  /** Counts the publications. */
  version: number;
}
