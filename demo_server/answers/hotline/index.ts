import { merge } from '../../context';
import { listenerAnswers } from './listeners';

export const answers = merge(listenerAnswers);
