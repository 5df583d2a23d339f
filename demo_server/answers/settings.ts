import type { Answers } from '../context';
import { perAccount } from '../world/kept';

/** Cells of an account's display settings, in the order in which the platform sends them. */
const displayOf = perAccount(({ account }) => [account.id, '5', 0, 12, 0, '1', 0, 'en', 0, '5', 0, 0, '']);

/** Where each display setting stands in the row of cells. */
const CELLS: Record<string, number> = {
  precision: 1,
  mode: 2,
  zoom: 3,
  tzone: 5,
  engine: 6,
  lang: 7,
  wall: 8,
  stperiod: 9,
  wintype: 10,
  menu: 11,
  alarmlist: 12,
};

const languages = [
  ['en', 'English'],
  ['fr', 'Français'],
  ['es', 'Español'],
  ['pt', 'Português'],
  ['ar', 'العربية'],
  ['de', 'Deutsch'],
];

const update: Answers[string] = ({ params, fleet }) => {
  for (const [name, cell] of Object.entries(CELLS))
    if (params[name] !== undefined) displayOf(fleet)[cell] = params[name];
  return { success: true, msg: '_OK_' };
};

export const answers: Answers = {
  'frm/DisplaySettings/load': ({ fleet }) => ({ rows: [displayOf(fleet)] }),
  'frm/DisplaySettings/get': ({ fleet }) => [displayOf(fleet)],
  'frm/DisplaySettings/update': update,
  'frm/DisplaySettings/store': update,
  'sys/GetLanguages': () => languages,
  'sys/SwitchJsLanguage': ({ params, session }) => {
    session.language = params.lang || 'en';
    return { success: true };
  },
};
