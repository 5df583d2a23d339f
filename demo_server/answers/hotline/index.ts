/*
 * Joins the answer tables of the hotline's areas into one, which the index of all answers then
 * merges with those of the other areas.
 */
import { merge } from '../../context';
import { contactAnswers } from './contact';
import { gatewayAnswers } from './gateways';
import { gprsAnswers } from './gprs';
import { listenerAnswers } from './listeners';
import { mailHostAnswers } from './mail_hosts';
import { odometerAnswers } from './odometer';
import { ticketAnswers } from './tickets';

export const answers = merge(
  contactAnswers,
  gatewayAnswers,
  gprsAnswers,
  listenerAnswers,
  mailHostAnswers,
  odometerAnswers,
  ticketAnswers,
);
