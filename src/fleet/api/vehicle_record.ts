import { integer, number, optionalNumber, optionalText, record, rows, text } from '@/core/server/read';
import { inTurns } from '@/core/state/turns';

/** Power, inputs and outputs; a flag is 1 when on, and what the server leaves out isn't shown. */
export interface VehiclePower {
  /** Ignition key. */
  acc?: number;
  eng?: number;
  /** GPS fix, and the satellites in view. */
  sat?: number;
  satView?: number;
  gprs?: number;
  /** Strength of the mobile network: dBm below 0, else bars. */
  gsm?: number;
  batt?: number;
  /** Volts. */
  vbatt?: number;
  fuel?: number;
  unit?: string;
  /** Fuel level in percent. */
  level?: number;
  /** Kilometres driven today. */
  dist?: number;
  /** Engine temperature in °C. */
  ain1?: number;
  /** The immobiliser's output. */
  ou1?: number;
  ou2?: number;
  ou3?: number;
  in1?: number;
  in2?: number;
}

/** The live state of one vehicle under the server's short keys; any but `vindex` may be missing. */
export interface VehicleRecord {
  vindex: number;
  tag?: string;
  tag2?: string;
  typ?: string;
  lt?: number;
  lg?: number;
  /** Tracking replies may carry the position under these names. */
  lat?: number;
  lng?: number;
  spe?: number;
  dir?: number;
  /** Time of the last fix as "YYYY-MM-DD hh:mm:ss": text order is time order. */
  dt?: string;
  /** Time of the last update as the server words it. */
  sdt?: string;
  loc?: string;
  adr?: string;
  zone?: string;
  /** 1 connected, 0 not. */
  cnx?: number;
  /** 1 moving, 0 stopped, -1 unknown. */
  rmode?: number;
  /** When the running mode began. */
  dtrun?: string;
  spcss?: string;
  /** Active alarms. */
  alm?: number;
  /** Speed limit in force; 0 is none. */
  maxsp?: number;
  drv?: string;
  phone?: string;
  odo?: number;
  event?: string;
  cam?: number;
  chn?: number;
  imei?: string;
  vehiculeid?: string;
  can?: string;
  x_immo?: number;
  lca?: number;
  medias?: number;
  medias_today?: number;
  pw?: VehiclePower;
}

export interface VehicleGroup {
  i: number;
  n: string;
  online: number;
  total: number;
}

function readPower(value: unknown): VehiclePower {
  const from = record(value);
  return {
    acc: optionalNumber(from.acc),
    eng: optionalNumber(from.eng),
    sat: optionalNumber(from.sat),
    satView: optionalNumber(from.satView),
    gprs: optionalNumber(from.gprs),
    gsm: optionalNumber(from.gsm),
    batt: optionalNumber(from.batt),
    vbatt: optionalNumber(from.vbatt),
    fuel: optionalNumber(from.fuel),
    level: optionalNumber(from.level),
    dist: optionalNumber(from.dist),
    ain1: optionalNumber(from.ain1),
    ou1: optionalNumber(from.ou1),
    ou2: optionalNumber(from.ou2),
    ou3: optionalNumber(from.ou3),
    in1: optionalNumber(from.in1),
    in2: optionalNumber(from.in2),
    unit: optionalText(from.unit),
  };
}

/**
 * One vehicle of a list or of a tracking reply; undefined when it names no vehicle. Written out key by key: records of
 * one shape are copied many times faster, and every socket message copies one.
 */
export function readVehicle(value: unknown): VehicleRecord | undefined {
  const from = record(value);
  const vindex = optionalNumber(from.vindex);
  if (vindex === undefined) return undefined;
  return {
    vindex,
    tag: optionalText(from.tag),
    tag2: optionalText(from.tag2),
    typ: optionalText(from.typ),
    dt: optionalText(from.dt),
    sdt: optionalText(from.sdt),
    loc: optionalText(from.loc),
    adr: optionalText(from.adr),
    zone: optionalText(from.zone),
    dtrun: optionalText(from.dtrun),
    spcss: optionalText(from.spcss),
    drv: optionalText(from.drv),
    phone: optionalText(from.phone),
    event: optionalText(from.event),
    imei: optionalText(from.imei),
    vehiculeid: optionalText(from.vehiculeid),
    can: optionalText(from.can),
    lt: optionalNumber(from.lt),
    lg: optionalNumber(from.lg),
    lat: optionalNumber(from.lat),
    lng: optionalNumber(from.lng),
    spe: optionalNumber(from.spe),
    dir: optionalNumber(from.dir),
    cnx: optionalNumber(from.cnx),
    rmode: optionalNumber(from.rmode),
    alm: optionalNumber(from.alm),
    maxsp: optionalNumber(from.maxsp),
    odo: optionalNumber(from.odo),
    cam: optionalNumber(from.cam),
    chn: optionalNumber(from.chn),
    x_immo: optionalNumber(from.x_immo),
    lca: optionalNumber(from.lca),
    medias: optionalNumber(from.medias),
    medias_today: optionalNumber(from.medias_today),
    pw: 'pw' in from ? readPower(from.pw) : undefined,
  };
}

export async function readVehicles(values: readonly unknown[]) {
  return (await inTurns(values, readVehicle)).filter((vehicle) => vehicle !== undefined);
}

/** What a socket message can tell about a vehicle. Its equipment isn't among that, whatever the message holds. */
const newsReaders = {
  lt: optionalNumber,
  lg: optionalNumber,
  spe: optionalNumber,
  dir: optionalNumber,
  dt: optionalText,
  loc: optionalText,
  cnx: optionalNumber,
  rmode: optionalNumber,
  dtrun: optionalText,
  alm: optionalNumber,
  spcss: optionalText,
  maxsp: optionalNumber,
  drv: optionalText,
  zone: optionalText,
  odo: optionalNumber,
  event: optionalText,
  tag: optionalText,
  sdt: optionalText,
  pw: readPower,
} satisfies { [Key in keyof VehicleRecord]?: (value: unknown) => VehicleRecord[Key] };

/** A key that is there without a value clears the vehicle's. */
export type VehicleNews = Pick<VehicleRecord, 'vindex' | keyof typeof newsReaders>;

export function readNews(message: { vindex: number } & Record<string, unknown>): VehicleNews {
  const news: Record<string, unknown> = { vindex: message.vindex };
  for (const key in message) {
    if (Object.hasOwn(newsReaders, key)) news[key] = newsReaders[key as keyof typeof newsReaders](message[key]);
  }
  return news as VehicleNews;
}

export function readGroups(reply: unknown): VehicleGroup[] {
  return rows(reply).flatMap((row) => {
    const i = number(row.i, undefined);
    return i === undefined ? [] : [{ i, n: text(row.n), online: integer(row.online), total: integer(row.total) }];
  });
}

/** Takes records that were read here: these hold every key, also without a value. */
export function isSameVehicle(one: VehicleRecord, other: VehicleRecord) {
  return isSame(one, other, 'pw') && (one.pw && other.pw ? isSame(one.pw, other.pw) : one.pw === other.pw);
}

function isSame<Values extends object>(one: Values, other: Values, except?: keyof Values) {
  for (const key in one) if (key !== except && one[key] !== other[key]) return false;
  return true;
}
