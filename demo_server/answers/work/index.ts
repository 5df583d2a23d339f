/** The organizer's work tasks, with their projects and their mail. */
import { merge } from '../../context';
import { mailAnswers } from './mail';
import { projectAnswers } from './projects';
import { taskAnswers } from './tasks';

export const answers = merge(taskAnswers, projectAnswers, mailAnswers);
