/*
 * Builds the menu for whoever is signed in. The fixed entries come first for everybody, then one
 * group of plug-ins whose content depends on the account and on the user's level. Names are picked
 * in French or English from the session's language. Nothing is stored: each request puts the menu
 * together again from the tables below.
 */
import type { Answers } from '../context';
import { OPERATOR } from '../world/accounts';

const ENTRIES: readonly (readonly [english: string, french: string, glyph: number, color: string])[] = [
  ['Tracking', 'Suivi', 59677, '#65aeff'],
  ['Reporting', 'Rapports', 59666, '#307dc9'],
  ['Drivers', 'Conducteurs', 59668, '#4d4d4d'],
  ['Fuel', 'Carburant', 59303, '#2566b8'],
  ['Maintenance', 'Maintenance', 59675, '#F54740'],
  ['Diagnostic', 'Diagnostic', 59669, '#ff01c0'],
  ['Tools', 'Outils', 59671, '#495057'],
  ['Messaging', 'Messagerie', 59670, '#00a1f1'],
  ['Settings', 'Paramètres', 59674, '#007bff'],
  ['Info', 'Infos', 59672, '#4d4d4d'],
  ['Help', 'Aide', 59673, '#4CAF50'],
];

/** Plug-ins by key, name and colour; the last group is the operator's and its partners' alone. */
const FOR_ALL: readonly (readonly [key: string, english: string, french: string, color: string])[] = [
  ['Invoices', 'Invoices', 'Factures', '#f05328'],
  ['Organizer', 'Organizer', 'Organiseur', '#f60ab1'],
  ['ShortsMessages', 'SMS', 'SMS', '#16a34a'],
  ['IotManager', 'IoT Manager', 'Gestion IoT', '#16a34a'],
  ['Payroll', 'Payroll', 'Paie', '#f5b80c'],
  ['TimeAttendance', 'Attendance', 'Pointage', '#3498db'],
  ['Shipping', 'Shipping', 'Expéditions', '#4d4d4d'],
  ['Documenter', 'Manuals', 'Manuels', '#35500b'],
  ['TripsAnalyzer', 'Trips analyzer', 'Analyse des trajets', '#0e7490'],
];
/**
 * Same columns as FOR_ALL, to which these are appended, so they come last in the group.
 */
const FOR_STAFF: typeof FOR_ALL = [
  ['Customers', 'Customers', 'Clients', '#e77b19'],
  ['Hotline', 'Hotline', 'Hotline', '#ff6961'],
  ['Vehicles', 'Devices', 'Boîtiers', '#f200ff'],
  ['Articles', 'Articles', 'Articles', '#ad6aad'],
  ['Airtime', 'Airtime', 'Crédit téléphonique', '#ff10fc'],
  ['AppConfig', 'App Config', "Configuration de l'application", '#607d8b'],
  ['SocketClient', 'Monitoring', 'Supervision', '#0ea5e9'],
];

export const answers: Answers = {
  'sys/GetMenu': ({ account, session, user }) => {
    // Matches "fr" as well as longer codes such as "fr-FR"; every other language gets the English
    // names.
    const french = session.language.startsWith('fr');
    const staff = account.id === OPERATOR || account.partner;
    // A user of level 0 gets no plug-ins, even under a staff account. Without a user the level is
    // undefined, which is not 0, so the account's main user keeps them: 9, or 16 for staff.
    const plugins = user?.level === 0 ? [] : [...FOR_ALL, ...(staff ? FOR_STAFF : [])];
    const entries = ENTRIES.map(([en, fr, glyph, c]) => ({ na: `@${french ? fr : en}@`, glyph, itm: [{ na: en, c }] }));
    // The key goes into both `prg` and the call in `url`, for instance
    // loadPlugin('Shipping',59313,1); the name shown plays no part in loading.
    const itm = plugins.map(([prg, en, fr, c]) => {
      return { na: french ? fr : en, c, typ: 'plg', prg, url: `loadPlugin('${prg}',59313,1)` };
    });
    // Without plug-ins the whole group is left out, so that no empty heading appears.
    return { menu: [...entries, ...(itm.length ? [{ na: 'Plugins', glyph: 59676, itm }] : [])] };
  },
};
