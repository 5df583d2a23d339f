/*
 * Joins the tables of banking answers into one, among them those for the banks, a customer's
 * billed devices and the actions noted about customers.
 */
import { merge } from '../../context';
import { bankAnswers } from './banks';
import { actionAnswers } from './commercial_actions';
import { cyclicAnswers } from './cyclic';
import { operationAnswers } from './operations';
import { previewAnswers } from './preview';
import { productAnswers } from './products';
import { receiptAnswers } from './receipts';

export const answers = merge(
  actionAnswers,
  bankAnswers,
  cyclicAnswers,
  operationAnswers,
  previewAnswers,
  productAnswers,
  receiptAnswers,
);
