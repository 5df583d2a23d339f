/*
 * Gathers the answers of the areas into two tables: `open`, and `signedIn` for those who have
 * signed in. Each area brings a table from selectors such as 'plug/TicketViewer/list' to
 * functions, and `merge` joins them. The closing call drops its result and runs once when the
 * module loads, after both tables are complete; it is there to compare their selectors, so it must
 * stay below them.
 */
import { merge, type Answers, type OpenAnswers } from '../context';
import * as accessories from './accessories';
import * as account from './account';
import * as airtime from './airtime';
import * as alarms from './alarms';
import * as appConfig from './app_config';
import * as articles from './articles';
import * as assistant from './assistant';
import * as banking from './banking';
import * as cameras from './cameras';
import * as chatFiles from './chat_files';
import * as commands from './commands';
import * as configuration from './configuration';
import * as customerAccounts from './customer_accounts';
import * as drive from './drive';
import * as fleet from './fleet';
import * as fuel from './fuel';
import * as guard from './guard';
import * as history from './history';
import * as hotline from './hotline';
import * as invoicing from './invoicing';
import * as maintenance from './maintenance';
import * as manuals from './manuals';
import * as menu from './menu';
import * as messaging from './messaging';
import * as organizer from './organizer';
import * as parameters from './parameters';
import * as payroll from './payroll';
import * as reports from './reports';
import * as settings from './settings';
import * as shipping from './shipping';
import * as sms from './sms';
import * as taxi from './taxi';
import * as trackers from './trackers';
import * as waypoints from './waypoints';
import * as work from './work';
import * as zones from './zones';

/**
 * These come from the account area alone, which also adds a table to `signedIn`. Should a second
 * area get open answers, this line would have to merge the two, or the new ones would never be
 * found.
 */
export const open: OpenAnswers = account.openAnswers;

/** Every area's answers; a new area adds its file here, and keeps its data in that file with `perAccount`. */
export const signedIn: Answers = merge(
  accessories.answers,
  account.answers,
  airtime.answers,
  alarms.answers,
  appConfig.answers,
  articles.answers,
  assistant.answers,
  banking.answers,
  cameras.answers,
  chatFiles.answers,
  commands.answers,
  configuration.answers,
  customerAccounts.answers,
  drive.answers,
  fleet.answers,
  fuel.answers,
  guard.answers,
  history.answers,
  hotline.answers,
  invoicing.answers,
  maintenance.answers,
  manuals.answers,
  menu.answers,
  messaging.answers,
  organizer.answers,
  parameters.answers,
  payroll.answers,
  reports.answers,
  settings.answers,
  shipping.answers,
  sms.answers,
  taxi.answers,
  trackers.answers,
  waypoints.answers,
  work.answers,
  zones.answers,
);

// An open answer is found first, and would hide a signed-in one of the same selector.
merge(open, signedIn);
