import { config } from '@/config';
import { billingAccess } from '@/core/billing/billing';
import type { SessionUser } from '@/core/session/session_context';

import { actionsOf } from './offered_actions';
import { rowActions } from '../invoices/row_actions';
import { paymentActions } from '../payments/payment_actions';
import { APPLIED, CANCELLED, INVOICE, PENDING, PROPOSITION, REJECTED } from './labels';

const EVERYTHING = {
  'waiting invoice': ['Validate Edit Delete', 'edit validate remove'],
  'unpaid invoice': ['PDF Slip Rollback', 'pay pdf slip convert rollback'],
  proposition: ['Edit PDF Delete', 'edit pdf convert remove'],
  'pending payment of an invoice': 'edit apply reject delete',
  'pending payment': 'edit reject delete',
  'applied payment': 'reverse',
  'rejected payment': '',
  'cancelled payment of an invoice': 'delete',
  'cancelled payment': 'delete',
};
const TO_READ = {
  'waiting invoice': ['', ''],
  'unpaid invoice': ['PDF Slip', 'pdf slip'],
  proposition: ['PDF', 'pdf'],
  'pending payment of an invoice': '',
  'pending payment': '',
  'applied payment': '',
  'rejected payment': '',
  'cancelled payment of an invoice': '',
  'cancelled payment': '',
};
const UNATTRIBUTED = { ...TO_READ, 'pending payment': 'edit reject delete', 'cancelled payment': 'delete' };

const [OPERATOR, PARTNER, OTHER] = [{ accid: config.operatorAccountId }, { accid: 50, partner: 1 }, { accid: 100 }];

test.each([
  ['the operator', { ...OPERATOR, subid: -1 }, EVERYTHING],
  ['a sub-user of the operator', { ...OPERATOR, subid: 7 }, EVERYTHING],
  ['a partner', { ...PARTNER, subid: -1 }, EVERYTHING],
  ['a sub-user of a partner', { ...PARTNER, subid: 7 }, UNATTRIBUTED],
  ['a customer', { ...OTHER, subid: -1 }, TO_READ],
  ['a sub-user of a customer', { ...OTHER, subid: 7 }, TO_READ],
])('%s is offered what he may do', (_, user, offered) => {
  const access = billingAccess({ partner: 0, ...user } as SessionUser);
  /** In the list, and on the document's own page. */
  const onDocument = (type: number, valid: 0 | 1) => [
    rowActions({ type, valid }, access.canWrite, {} as never)
      .map(({ label }) => label)
      .join(' '),
    actionsOf({ type, waits: !valid, isValidated: Boolean(valid), balance: 500 }, access.canWrite).join(' '),
  ];
  const onPayment = (status: number, invoices = '') => paymentActions({ status, invoices }, access).join(' ');
  expect({
    'waiting invoice': onDocument(INVOICE, 0),
    'unpaid invoice': onDocument(INVOICE, 1),
    proposition: onDocument(PROPOSITION, 0),
    'pending payment of an invoice': onPayment(PENDING, '12, 20517'),
    'pending payment': onPayment(PENDING, '12, 345'),
    'applied payment': onPayment(APPLIED),
    'rejected payment': onPayment(REJECTED),
    'cancelled payment of an invoice': onPayment(CANCELLED, '20517'),
    'cancelled payment': onPayment(CANCELLED),
  }).toEqual(offered);
});
