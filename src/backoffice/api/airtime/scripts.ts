/** How the SIM cards of a carrier are topped up. The codes are made and sent elsewhere: here they are templates. */
import { askPage, sendForm } from '@/core/server/plug_ins';
import { fields, flag, number, numbers, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';

import { PLUG } from './refills';

/** Labels are texts for `t`. */
export const AIRTIME_PERIODS = [
  { id: 0, label: 'Manual' },
  { id: 1, label: 'Daily' },
  { id: 2, label: 'Weekly' },
  { id: 3, label: 'Monthly' },
] as const;

/** Codes of the server's that no screen shows. They go back as they came. */
const CODES = {
  network: 0,
  adjust_volume: 0,
  adjust_validity: 0,
  send_mode: 0,
  reply_mode: 0,
  network_response_method: 0,
  minimum_main_visible_days: 0,
  minimum_adjust_visible_days: 0,
};

/** The server counts anything but 0 as on. */
const isOn = (value: unknown) => flag(value) || number(value) !== 0;

const readScriptFields = fields({
  carrier_code: text,
  /** The id of one of `AIRTIME_PERIODS`. */
  periodic: number,
  amount: number,
  /** What a top-up between two others adds. */
  adjust: number,
  /** Data, in megabytes. */
  volume: number,
  ussd_tmpl: text,
  adjust_ussd_tmpl: text,
  /** By what the carrier's replies are told apart. */
  success_tmpl: text,
  failed_tmpl: text,
  /** Vehicles with this script may stream their cameras' pictures. */
  do_stream: isOn,
  /** The script that tops them up further for that, 0 for none. */
  booster_script_id: number,
  default_network_script: isOn,
  carrier_auto_renew: isOn,
  accept_dalmuro: isOn,
});

export type ScriptFields = ReturnType<typeof readContent>;
const readContent = (row: Row) => ({
  ...readScriptFields(row),
  script_name: text(row.script_name) || text(row.name),
  codes: numbers(row, CODES),
});

export type AirtimeScript = ReturnType<typeof readScript>;
const readScript = (row: Row) => ({ id: number(row.id), ...readContent(row) });

export const NEW_SCRIPT: ScriptFields = { ...readContent({}), periodic: 3 };

const EDIT = { plug: 'ScriptsEdit', package: 'airtime' };

export async function listAirtimeScripts(): Promise<AirtimeScript[]> {
  const { rows } = await askPage({ ...EDIT, task: 'list', start: 0, limit: 500 }, readScript);
  return rows.filter(({ id }) => id > 0);
}

/** Every field goes: the server empties what it is not sent. Without an id it makes a new script. */
export async function saveAirtimeScript({ id = 0, codes, ...script }: ScriptFields & { id?: number }) {
  const form = {
    task: id ? 'update' : 'new',
    id,
    ...script,
    ...codes,
    do_stream: Number(script.do_stream),
    default_network_script: Number(script.default_network_script),
    carrier_auto_renew: Number(script.carrier_auto_renew),
    accept_dalmuro: Number(script.accept_dalmuro),
  };
  carriedOut(await sendForm(EDIT, form, !id));
}

/** Gives whether the server kept it, which it tells only by still listing it; fails where it says why. */
export async function deleteAirtimeScript(id: number): Promise<boolean> {
  const reply = await sendForm(EDIT, { task: 'delete', id });
  const isKept = (await listAirtimeScripts()).some((script) => script.id === id);
  if (isKept) carriedOut(reply);
  return isKept;
}

/** From then on the vehicle's card is topped up as this script says. */
export async function changeVehicleScript(vindex: number, scriptid: number) {
  accepted(await sendForm(PLUG, { folder: 'vehicles', task: 'changescript', vindex, scriptid }));
}

/** A script that tops up for videos brings the right to them. */
export const scriptAllowsBoost = ({ booster_script_id }: ScriptFields) => booster_script_id > 0;
export const scriptAllowsStream = (script: ScriptFields) => script.do_stream || scriptAllowsBoost(script);
