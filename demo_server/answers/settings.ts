import type { Answers } from '../context';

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
  for (const [name, cell] of Object.entries(CELLS)) if (params[name] !== undefined) fleet.display[cell] = params[name];
  return { success: true, msg: '_OK_' };
};

export const answers: Answers = {
  'frm/DisplaySettings/load': ({ fleet }) => ({ rows: [fleet.display] }),
  'frm/DisplaySettings/get': ({ fleet }) => [fleet.display],
  'frm/DisplaySettings/update': update,
  'frm/DisplaySettings/store': update,
  'sys/GetLanguages': () => languages,
  'sys/SwitchJsLanguage': ({ params, session }) => {
    session.language = params.lang || 'en';
    return { success: true };
  },
};
