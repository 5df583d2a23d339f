import { merge } from '../../context';
import { customerAnswers } from './customers';
import { documentAnswers } from './documents';
import { editorAnswers } from './editor';
import { financeAnswers } from './finances';
import { paymentAnswers } from './payments';

export const answers = merge(customerAnswers, documentAnswers, editorAnswers, financeAnswers, paymentAnswers);
