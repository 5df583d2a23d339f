/*
 * Joins the answers for broadcasts, mail and SMS into one table for the messaging requests.
 */
import { merge } from '../../context';
import { broadcastAnswers } from './broadcasts';
import { mailAnswers } from './mail';
import { smsAnswers } from './sms';

export const answers = merge(broadcastAnswers, mailAnswers, smsAnswers);
