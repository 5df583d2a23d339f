/*
 * Joins the answers about articles, their categories and their packages into one table.
 */
import { merge } from '../../context';
import { articleAnswers } from './articles';
import { categoryAnswers } from './categories';
import { packageAnswers } from './packages';

export const answers = merge(articleAnswers, categoryAnswers, packageAnswers);
