/*
 * Lists, filters and deletes the tickets that the incidents of each fleet give rise to. Listing
 * and deleting both start from `seen`, which limits them to the accounts and vehicles that the
 * user manages. `list` then filters, sorts and cuts out a page, while deleting changes the fleet's
 * own array of incidents, from which the next list is read.
 */
import { refused, type Answers, type Context } from '../../context';
import { dateText } from '../../world/clock';
import { DONE, managing } from '../messaging/records';
import { managedAccounts, managedTrackers, nameOf } from '../trackers/managed';
import { customers } from './gprs';
import { INCIDENTS, incidentsOf, type Incident } from './incidents';

/**
 * The ids are places in INCIDENTS, counted from 1, and the list is filtered by them: an entry put
 * in the middle would shift those after it.
 */
const CODES = Object.entries(INCIDENTS).map(([code, [english, french]], at) => ({ id: at + 1, code, english, french }));

const codeOf = ({ code }: Incident) => CODES.find((one) => one.code === code)!;

const inLanguage = ({ session }: Context, { english, french }: { english: string; french: string }) =>
  session.language.startsWith('fr') ? french : english;

/** The tickets of one managed account, or of all; who sees some vehicles only gets the tickets of those. */
function seen(context: Context, customer = '-1') {
  // Zero or less stands for all accounts. A number that is not among the managed ones finds
  // nothing.
  const accounts = managedAccounts(context).filter(({ id }) => Number(customer) <= 0 || id === Number(customer));
  const tickets = accounts.flatMap((account) =>
    incidentsOf(context.world.fleet(account)).map((incident) => ({ account, incident })),
  );
  if (!context.user?.vgroups) return tickets;
  // Vehicles are compared as objects, not by id, so incidents and trackers must refer to the same
  // ones. Tickets without a vehicle are left out for such users.
  const vehicles = new Set(managedTrackers(context).map(({ vehicle }) => vehicle));
  return tickets.filter(({ incident }) => incident.vehicle && vehicles.has(incident.vehicle));
}

function list(context: Context) {
  const { customer, code_id: code = '-1', start = '0', limit = '100' } = context.params;
  const query = context.params.query?.trim().toLowerCase() ?? '';
  const found = seen(context, customer).filter(
    ({ account, incident }) =>
      (Number(code) < 0 || codeOf(incident).id === Number(code)) &&
      (!query ||
        [incident.name, nameOf(account), incident.before, incident.after].some((text) =>
          text.toLowerCase().includes(query),
        )),
  );
  // Sorting comes before the cut, so that pages follow each other from the newest on. `filter`
  // made a new array, so the stored order stays.
  found.sort((a, b) => b.incident.at - a.incident.at);
  const rows = found.slice(Number(start), Number(start) + Number(limit)).map(({ account, incident }) => ({
    id: incident.id,
    type: incident.type,
    i_n: incident.name,
    cmpname: nameOf(account),
    code: inLanguage(context, codeOf(incident)),
    o_v: incident.before,
    n_v: incident.after,
    dat: dateText(incident.at),
    solv: incident.solvedAt === undefined ? '' : dateText(incident.solvedAt),
    wid: incident.worker,
    reason: incident.reason,
    inf: incident.note,
  }));
  return { totalCount: found.length, rows };
}

export const ticketAnswers: Answers = {
  'plug/TicketViewer/list': list,
  'plug/TicketViewer/customers': customers,
  'plug/TicketViewer/codes': (context) => ({
    rows: CODES.map((code) => ({ id: code.id, code: code.code, descript: inLanguage(context, code) })),
  }),
  'plug/TicketViewer/delete': managing((context) => {
    // Searching in `seen` makes a ticket outside the user's reach look the same as one that does
    // not exist.
    const found = seen(context).find(({ incident }) => incident.id === Number(context.params.id));
    if (!found) return refused('_NOT_FOUND_');
    const all = incidentsOf(context.world.fleet(found.account));
    all.splice(all.indexOf(found.incident), 1);
    return DONE;
  }),
};
