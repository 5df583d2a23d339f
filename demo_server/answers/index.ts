import type { Answers, OpenAnswers } from '../context';
import * as account from './account';
import * as alarms from './alarms';
import * as cameras from './cameras';
import * as commands from './commands';
import * as fleet from './fleet';
import * as history from './history';
import * as menu from './menu';
import * as parameters from './parameters';
import * as settings from './settings';
import * as taxi from './taxi';
import * as zones from './zones';

export const open: OpenAnswers = account.openAnswers;

/** Every area's answers; a new area adds its file here. */
export const signedIn: Answers = {
  ...account.answers,
  ...alarms.answers,
  ...cameras.answers,
  ...commands.answers,
  ...fleet.answers,
  ...history.answers,
  ...menu.answers,
  ...parameters.answers,
  ...settings.answers,
  ...taxi.answers,
  ...zones.answers,
};
