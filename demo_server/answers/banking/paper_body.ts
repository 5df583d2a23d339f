/** What a printed document lists: its lines, what they come to, and what was paid. */
import { label, type Shape } from '../../reports/drawings/shapes';
import type { Fonts } from '../../reports/output/printing';
import type { World } from '../../world/world';
import { INVOICE, type BillingDocument, type Line } from '../invoicing/books';
import { headerOf } from '../invoicing/documents';
import { tagsOf } from '../invoicing/items';
import { beforeTax, dueOf, lineTotal, paidOf, round } from '../invoicing/money';
import { shortDay } from '../payroll/months';
import { amountText, gap, heading, item, MARGIN, paragraph, RIGHT, rule, total, type Block } from './paper_blocks';
import { receiptsOf } from './receipts';

export const COLOR = '#1d4e89';
const [RED, GREEN] = ['#b91c1c', '#15803d'];

/**
 * The position is the payment's `method`, so the order must not change; the empty text holds place
 * 0.
 */
const METHODS = ['', 'Chèque', 'Virement', 'Espèces', 'Mobile Money', 'Carte bancaire'];
const UNITS: Readonly<Record<string, string>> = { M: 'mois', V: 'véhicule', I: 'installation', P: 'pièce' };

/** Vehicles that a line names; a thousand would fill the paper. */
const MOST_NAMED = 80;

/**
 * Adds the French plural, except to units that already end in "s": "3 mois", but "2 véhicules".
 */
const several = (count: number, unit: string) =>
  `${amountText(count)} ${count > 1 && !unit.endsWith('s') ? `${unit}s` : unit}`;
const percent = (ratio: number) => `${String(round(ratio * 100)).replace('.', ',')} %`;

/**
 * One table row for each line of the document. A delivery note lacks the two price columns in the
 * heading and in the rows alike; both must have the same number of cells, because `cellsAt` places
 * them by position.
 */
export function linesOf(world: World, document: BillingDocument, isDelivery: boolean, fonts: Fonts): Block[] {
  const figures = isDelivery ? [] : ['Prix unitaire', 'Total HT'];
  const rowOf = (line: Line) => {
    const { details, mode, name, price, qty, usage, vehicles } = line;
    // Only lines charged in mode `M` or `V` with vehicles on them show a vehicle count and name
    // the vehicles. Twelve months for 30 vehicles read "12 mois × 30 véhicules".
    const counts = (mode === 'M' || mode === 'V') && vehicles > 0;
    const quantity = several(qty, UNITS[usage || mode] ?? '') + (counts ? ` × ${several(vehicles, 'véhicule')}` : '');
    // For 200 vehicles, 80 are named and " et 120 autres" follows.
    const named = Math.min(vehicles, MOST_NAMED);
    const others = vehicles > named ? ` et ${amountText(vehicles - named)} autres` : '';
    const tags = counts ? tagsOf(world, document.client, named) + others : '';
    const amounts = isDelivery ? [] : [amountText(price), amountText(round(lineTotal(line)))];
    return item([name, quantity, ...amounts], [details, tags].filter(Boolean).join(' · '), fonts);
  };
  return [heading(['Désignation', 'Quantité', ...figures], COLOR), ...document.lines.map(rowOf), gap(10)];
}

/**
 * The steps from the sum of the lines to what is due. Deduction and tax appear only if they are
 * not 0, and the last line is called "Net à payer" when there is no tax.
 */
export function totalsOf(document: BillingDocument): Block[] {
  const { discount, discountKind, vat } = document;
  const { unit } = headerOf(document);
  const whole = round(document.lines.reduce((sum, line) => sum + lineTotal(line), 0));
  // The deduction and the tax are printed as differences between neighbouring totals, so that the
  // column adds up. From 100 000 to 90 000 the deduction reads "-10 000", and with 107 325 due the
  // tax reads "17 325".
  const taxed = round(beforeTax(document));
  const reduction = discountKind === 1 ? 'Avance déduite' : `Remise ${percent(discount)}`;
  return [
    total('Total HT', amountText(whole)),
    ...(discount ? [total(reduction, amountText(taxed - whole)), total('HT après déduction', amountText(taxed))] : []),
    ...(vat ? [total(`TVA ${percent(vat)}`, amountText(round(dueOf(document) - taxed)))] : []),
    total(vat ? 'Total TTC' : 'Net à payer', `${amountText(dueOf(document))} ${unit}`, true, COLOR),
  ];
}

/** Every payment with the taxes that the customer keeps back, and what is left. */
export function paymentsOf(world: World, document: BillingDocument): Block[] {
  // Drafts and other kinds of documents have nothing to settle, so they print neither payments nor
  // a remainder.
  if (document.type !== INVOICE || !document.valid) return [];
  // `amount` includes the taxes held back, so they are taken out of the first line and listed by
  // themselves. Of 119 250 with 19 250 VAT and 2 200 IS held, 97 800 is shown as paid, and the
  // three lines again come to 119 250.
  const paid = document.settled.flatMap(({ amount, heldIs, heldVat, payment }) => [
    total(`${METHODS[payment.method]} du ${shortDay(payment.at)}`, amountText(-round(amount - heldVat - heldIs))),
    ...(heldVat ? [total('TVA retenue à la source', amountText(-heldVat))] : []),
    ...(heldIs ? [total('IS retenu à la source', amountText(-heldIs))] : []),
  ]);
  // This falls below 0 when more was paid than is due, and the invoice then counts as settled as
  // well.
  const left = round(dueOf(document) - paidOf(document));
  // Compared by identity: a receipt must hold the same document object that is being printed.
  const receipts = receiptsOf(world).filter(({ invoice }) => invoice === document);
  return [
    gap(4),
    ...paid,
    // Nobody pays the centimes.
    left < 2 ? total('Facture soldée', '0', true, GREEN) : total('Reste à payer', amountText(left), true, RED),
    ...receipts.map(({ file }) => total('Justificatif', file.name)),
  ];
}

/**
 * One block of 90, so that a page break never parts the captions from the space for signing above
 * the rule.
 */
export const signatures: Block = {
  height: 90,
  shapes: (y): Shape[] => [
    label([MARGIN, y + 20], 'Pour le fournisseur', { size: 9 }),
    label([RIGHT, y + 20], 'Reçu en bon état, date et signature du client', { size: 9, anchor: 'end' }),
    rule(y + 85),
  ],
};

export function remarksOf(document: BillingDocument, fonts: Fonts): Block[] {
  const { note } = headerOf(document);
  // An invoice that is not yet valid says so in red; `paymentsOf` leaves its payments out.
  const draft =
    document.type === INVOICE && !document.valid ? 'Provisoire: cette facture n’est pas encore validée.' : '';
  return [
    ...(note ? [gap(10), paragraph(note, fonts)] : []),
    ...(draft ? [gap(10), paragraph(draft, fonts, RED)] : []),
  ];
}
