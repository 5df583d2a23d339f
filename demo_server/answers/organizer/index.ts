/*
 * Merges the answers for activity types, employees, feedback and letters into one table for the
 * organizer.
 */
import { merge } from '../../context';
import { activityTypeAnswers } from './activity_types';
import { employeeAnswers } from './employees';
import { feedbackAnswers } from './feedback';
import { letterAnswers } from './letters';

export const answers = merge(activityTypeAnswers, employeeAnswers, feedbackAnswers, letterAnswers);
