/*
 * Turns a document's type and validation into the buttons of its row in the list. The shared
 * `actionsOf` decides what is offered, `BUTTONS` gives order and looks, and the caller's handlers
 * are joined to them by action name.
 */
import type { RowAction } from '@/kit/lists/swipe_row';

import type { InvoiceHeader } from '../api/invoices';
import { actionsOf } from '../shared/offered_actions';
import { MONEY } from '../kit';

/**
 * The buttons appear in this order, whatever order `actionsOf` answers in. An action added here
 * also becomes a required key of `Doing`, so callers that lack its handler no longer compile.
 */
const BUTTONS = [
  { action: 'validate', label: 'Validate', glyph: 'checkmark-circle', color: MONEY.paid },
  { action: 'edit', label: 'Edit', glyph: 'pencil', color: MONEY.proposition },
  { action: 'pdf', label: 'PDF', glyph: 'download4', color: MONEY.incomeTax },
  { action: 'slip', label: 'Slip', glyph: 'boxhandtrucklogistics', color: MONEY.withheld },
  { action: 'rollback', label: 'Rollback', glyph: 'ccw', color: MONEY.toValidate },
  { action: 'remove', label: 'Delete', glyph: 'tnvdelete', color: MONEY.owed },
] as const;

type Doing = Record<(typeof BUTTONS)[number]['action'], () => void>;

/** What a document offers in its list. One whose state the server doesn't say neither waits nor is validated. */
export function rowActions(
  { type, valid }: Pick<InvoiceHeader, 'type' | 'valid'>,
  canWrite: boolean,
  on: Doing,
): RowAction[] {
  // The balance is given as 0, so what is offered here does not depend on what is left to pay.
  const offered = actionsOf({ type, waits: valid === 0, isValidated: valid === 1, balance: 0 }, canWrite);
  return BUTTONS.filter(({ action }) => offered.includes(action)).map(({ action, ...button }) => ({
    ...button,
    onPress: on[action],
  }));
}
