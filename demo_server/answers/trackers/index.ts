import { merge } from '../../context';

export const answers = merge();
