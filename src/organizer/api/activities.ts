/** Customer activities, each with a thread of observations, and the customers whom they are about. */
import { fields, flag, integer, listOf, number, text } from '@/core/server/read';

import { filtersRange, type OrganizerFilters } from './filters';
import { orgRead, orgReadOne, orgTell, orgWrite, orgWriteOnce, type OrgPage } from './requests';

export type OrganizerFeedback = ReturnType<typeof readFeedback>;
const readFeedback = fields({
  id: integer,
  /** The customer's name. */
  client: text,
  /** Who entered it. */
  employee: text,
  /** The classification of its type. */
  category: integer,
  /** The type's name. */
  type: text,
  vehicle: text,
  /** HTML. */
  action: text,
  /** Unread observations. */
  totalnew: integer,
  totalflow: integer,
  elapsdays: integer,
  balance: number,
});

/** An activity as it is edited. */
export type EditedFeedback = ReturnType<typeof readEdited>;
const readEdited = fields({
  clientid: integer,
  /** The type's id. */
  type: integer,
  /** HTML. */
  action: text,
  /** The customer's vehicle, -1 for none. */
  vindex: (value) => integer(value, -1),
  category: integer,
});

export type OrganizerObservation = ReturnType<typeof readObservation>;
const readObservation = fields({
  id: integer,
  /** HTML. */
  content: text,
  /** Who wrote it. */
  employee: text,
  /** It is the user's own. */
  editable: flag,
  readed: flag,
  elapsdays: integer,
});

const readThread = fields({
  /** The customer's name. */
  client: text,
  category: integer,
  /** The user may change the activity. */
  editable: flag,
  flow: listOf(readObservation),
});

export type OrganizerClient = ReturnType<typeof readClient>;
const readClient = fields({ id: integer, name: text });

export type OrganizerClientVehicle = ReturnType<typeof readVehicle>;
const readVehicle = fields({ id: integer, tag: text });

const PLUG = 'ActivitiesFeedback';

interface FeedbackAsked {
  /** Whose activities; see `EVERYBODY`. */
  employeeId: number;
  onlyNew: boolean;
  query: string;
  filters: OrganizerFilters;
  start: number;
  limit: number;
}

export async function listFeedback(asked: FeedbackAsked): Promise<OrgPage<OrganizerFeedback>> {
  const { employeeId, onlyNew, query, filters, start, limit } = asked;
  const range = filtersRange(filters);
  const page = await orgRead(PLUG, 'list', {
    employeeid: employeeId,
    onlynew: Number(onlyNew),
    feedbackid: -1,
    query,
    start,
    limit,
    ...(range && { usedate: 1, date1: range.firstDay, date2: range.lastDay, time1: '00:00:00', time2: '23:59:59' }),
    clientid: filters.clientId,
    typeid: filters.typeId,
    typecategory: filters.classification,
  });
  return { ...page, rows: page.rows.map(readFeedback) };
}

export const getFeedback = (id: number) => orgReadOne(PLUG, 'get', { id }, readEdited);

export const getFeedbackFlow = (feedbackid: number) =>
  orgReadOne(PLUG, 'flowlist', { feedbackid, employeeid: -1, start: 0, limit: 1 }, readThread);

/** What an edit begins with, and keeps. */
export const getObservation = (flowid: number) =>
  orgReadOne(PLUG, 'getflow', { flowid }, fields({ content: text, attachment: text }));

export const addObservation = (feedbackid: number, content: string) =>
  orgTell(PLUG, 'newflow', { feedbackid, content });

export const updateObservation = (observation: { id: number; content: string; attachment: string }) =>
  orgWrite(PLUG, 'updateflow', observation);

export const deleteObservation = (flowid: number) => orgWrite(PLUG, 'deleteflow', { flowid });

/** What the user fills in. */
export type FeedbackFields = Pick<EditedFeedback, 'clientid' | 'type' | 'action' | 'vindex'>;

/** The report is its first observation. */
export const createFeedback = (feedback: FeedbackFields & { report: string }) =>
  orgWriteOnce(PLUG, 'new', { ...feedback });

export const updateFeedback = (id: number, feedback: FeedbackFields) => orgWrite(PLUG, 'update', { id, ...feedback });

export const deleteFeedback = (feedbackid: number) => orgWrite(PLUG, 'deletefeed', { feedbackid });

export async function listClients({ full = false } = {}): Promise<OrganizerClient[]> {
  const found = await orgRead(PLUG, 'customers', { full: Number(full), query: '' });
  return found.rows.map(readClient);
}

export async function listClientVehicles(customerid: number): Promise<OrganizerClientVehicle[]> {
  const found = await orgRead(PLUG, 'vehicles', { customerid });
  return found.rows.map(readVehicle);
}
