import { merge } from '../../context';
import { refillAnswers } from './refills';
import { scriptAnswers } from './script_edit';

export const answers = merge(refillAnswers, scriptAnswers);
