/*
 * Joins the editing, listing and settings answers into one table.
 */
import { merge } from '../../context';
import { editorAnswers } from './editor';
import { listAnswers } from './list';
import { settingsAnswers } from './settings';

export const answers = merge(editorAnswers, listAnswers, settingsAnswers);
