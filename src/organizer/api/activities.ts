/** Customer activities, each with a thread of observations, and the customers whom they are about. */
import { flag, integer, number, rows, text, type Row } from '@/core/server/read';

import { filtersRange, type OrganizerFilters } from './filters';
import { orgRead, orgReadOne, orgWrite, orgWriteOnce, type OrgPage } from './requests';

export interface OrganizerFeedback {
  id: number;
  /** The customer's name. */
  client: string;
  /** Who entered it. */
  employee: string;
  /** The classification of its type. */
  category: number;
  /** The type's name. */
  type: string;
  vehicle: string;
  /** HTML. */
  action: string;
  /** Unread observations. */
  totalnew: number;
  totalflow: number;
  elapsdays: number;
  balance: number;
}

/** An activity as it is edited. */
export interface EditedFeedback {
  clientid: number;
  /** The type's id. */
  type: number;
  /** HTML. */
  action: string;
  /** The customer's vehicle, -1 for none. */
  vindex: number;
  category: number;
}

export interface OrganizerObservation {
  id: number;
  /** HTML. */
  content: string;
  /** Who wrote it. */
  employee: string;
  /** It is the user's own. */
  editable: boolean;
  readed: boolean;
  elapsdays: number;
}

export interface OrganizerThread {
  /** The customer's name. */
  client: string;
  category: number;
  /** The user may change the activity. */
  editable: boolean;
  flow: OrganizerObservation[];
}

export interface OrganizerClient {
  id: number;
  name: string;
}

export interface OrganizerClientVehicle {
  id: number;
  tag: string;
}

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

const readFeedback = (row: Row): OrganizerFeedback => ({
  id: integer(row.id),
  client: text(row.client),
  employee: text(row.employee),
  category: integer(row.category),
  type: text(row.type),
  vehicle: text(row.vehicle),
  action: text(row.action),
  totalnew: integer(row.totalnew),
  totalflow: integer(row.totalflow),
  elapsdays: integer(row.elapsdays),
  balance: number(row.balance),
});

export const getFeedback = (id: number) =>
  orgReadOne(PLUG, 'get', { id }, (row): EditedFeedback => ({
    clientid: integer(row.clientid),
    type: integer(row.type),
    action: text(row.action),
    vindex: integer(row.vindex, -1),
    category: integer(row.category),
  }));

export const getFeedbackFlow = (feedbackid: number) =>
  orgReadOne(PLUG, 'flowlist', { feedbackid, employeeid: -1, start: 0, limit: 1 }, (row): OrganizerThread => ({
    client: text(row.client),
    category: integer(row.category),
    editable: flag(row.editable),
    flow: rows(row.flow).map((said) => ({
      id: integer(said.id),
      content: text(said.content),
      employee: text(said.employee),
      editable: flag(said.editable),
      readed: flag(said.readed),
      elapsdays: integer(said.elapsdays),
    })),
  }));

/** What an edit begins with, and keeps. */
export const getObservation = (flowid: number) =>
  orgReadOne(PLUG, 'getflow', { flowid }, ({ content, attachment }) => ({
    content: text(content),
    attachment: text(attachment),
  }));

export const addObservation = (feedbackid: number, content: string) =>
  orgWriteOnce(PLUG, 'newflow', { feedbackid, content });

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
  return found.rows.map(({ id, name }) => ({ id: integer(id), name: text(name) }));
}

export async function listClientVehicles(customerid: number): Promise<OrganizerClientVehicle[]> {
  const found = await orgRead(PLUG, 'vehicles', { customerid });
  return found.rows.map(({ id, tag }) => ({ id: integer(id), tag: text(tag) }));
}
