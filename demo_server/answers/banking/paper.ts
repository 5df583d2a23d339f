/** A billing document as the company prints it, in French as its papers are. */
import { box, label, logo, LOGO_SIZE, QUIET, TINT, type Shape } from '../../reports/drawings/shapes';
import { operators, printed } from '../../reports/output/printing';
import { clientsOf } from '../../world/clients';
import type { World } from '../../world/world';
import { DELIVERY, DEPOSIT, ledgerOf, PROPOSITION, type BillingDocument } from '../invoicing/books';
import { headerOf } from '../invoicing/documents';
import { nameOf, shortDay } from '../payroll/months';
import { gap, HEIGHT, MARGIN, onPages, paragraph, RIGHT, rule, WIDTH } from './paper_blocks';
import { COLOR, linesOf, paymentsOf, remarksOf, signatures, totalsOf } from './paper_body';

/** How the application asks for the same document without its prices. */
const DELIVERY_NOTE = 2;

/** Below the head, and above the foot. */
const [TOP, BOTTOM] = [200, HEIGHT - 60];

/**
 * Builds the blocks in reading order, lets `onPages` spread them, and then adds what depends on
 * the finished pages: the head on the first one, and the foot with the page count on each. The
 * fonts come from `printed`, because texts can be wrapped only once their widths are known.
 */
export function printPaper(world: World, document: BillingDocument, mode: number): Promise<Uint8Array> {
  // Either the request or the document itself makes it a delivery note. This goes before the kind
  // of document in the title, and it takes prices, totals and payments off the paper.
  const isDelivery = mode === DELIVERY_NOTE || document.type === DELIVERY;
  const kinds = { [PROPOSITION]: 'Proposition', [DEPOSIT]: 'Facture d’acompte' } as Record<number, string>;
  const title = `${isDelivery ? 'Bon de livraison' : (kinds[document.type] ?? 'Facture')} n° ${document.number}`;
  const issuer = issuerOf(world, document);
  return printed({ title, author: issuer.company, width: WIDTH, height: HEIGHT }, (fonts) => {
    const blocks = [
      ...(document.descript ? [paragraph(document.descript, fonts), gap(6)] : []),
      ...linesOf(world, document, isDelivery, fonts),
      ...(isDelivery ? [signatures] : [...totalsOf(document), ...paymentsOf(world, document)]),
      ...remarksOf(document, fonts),
    ];
    // Later pages have no full head. They begin with the title alone, 24 high, and their blocks
    // start at 64 instead of 200.
    const pages = onPages(blocks, TOP, BOTTOM, {
      height: 24,
      shapes: (y) => [label([MARGIN, y + 10], title, { size: 10, bold: true, color: COLOR })],
    });
    // There is a first page even without blocks, since `onPages` starts with an empty one. The
    // head ends at 186, above the first block at 200.
    pages[0]?.unshift(...headOf(document, issuer, title));
    const drawn = (shapes: readonly Shape[]) => shapes.map((shape) => operators(shape, fonts)).join('\n');
    // The logo draws around its own origin, so `cm` moves that to the margin. `q` and `Q` enclose
    // the shift; without them everything after the logo would be displaced too.
    const sign = `q 1 0 0 1 ${MARGIN} ${MARGIN} cm ${drawn(logo(issuer.company).shapes(LOGO_SIZE))} Q\n`;
    return {
      count: pages.length,
      // Pages count from 0 here and from 1 on paper: `draw(0)` adds the logo and prints "1 / 3" in
      // a document of three pages.
      draw: (number) =>
        (number ? '' : sign) + drawn([...(pages[number] ?? []), ...footOf(issuer, `${number + 1} / ${pages.length}`)]),
    };
  });
}

type Issuer = ReturnType<typeof issuerOf>;

/** Some partners only stand in the books, and sign in nowhere. */
function issuerOf(world: World, { client }: BillingDocument) {
  // The partner may have a client record, an account or both. The account's company and phone win;
  // what is missing everywhere becomes an empty text, which the foot leaves out.
  const record = clientsOf(world).find(({ id }) => id === client.partner);
  const account = world.accounts.find(({ id }) => id === client.partner);
  return {
    company: account?.company ?? record?.company ?? '',
    phone: account ? `+237${account.phone}` : (record?.phone ?? ''),
    taxNumber: record?.taxNumber ?? '',
    bank: ledgerOf(world).banks.find(({ owner, rib }) => owner === client.partner && rib),
  };
}

function headOf(document: BillingDocument, issuer: Issuer, title: string): Shape[] {
  const { client, at, month } = document;
  const { customer_name, email, orderdate, orderno, phone, vat_reg } = headerOf(document);
  const about = [
    `Date: ${shortDay(at)}`,
    month ? `Période: ${nameOf(document, 'fr')}` : '',
    orderno ? `Votre commande ${orderno} ${orderdate && `du ${orderdate.slice(0, 10)}`}` : '',
  ].filter(Boolean);
  // Empty entries drop out before the places are given, so no holes appear. The rest fill two
  // columns row by row: the third lands at x 50, y 171. A fifth would reach y 185, the very edge
  // of the tinted box, which ends at 186.
  const contact = [client.company ? client.person : '', vat_reg && `N° contribuable ${vat_reg}`, phone, email];
  const quiet = { size: 9, color: QUIET };
  const left = MARGIN + LOGO_SIZE + 10;
  return [
    label([left, MARGIN + 13], issuer.company, { size: 14, bold: true }),
    label([left, MARGIN + 27], `Douala, Cameroun · ${issuer.phone}`, quiet),
    label([RIGHT, MARGIN + 13], title, { size: 14, bold: true, color: COLOR, anchor: 'end' }),
    ...about.map((text, at) => label([RIGHT, MARGIN + 29 + at * 12], text, { ...quiet, anchor: 'end' })),
    box(MARGIN, 110, RIGHT - MARGIN, 76, TINT),
    label([MARGIN + 10, 125], 'Client', quiet),
    label([MARGIN + 10, 140], customer_name, { size: 11, bold: true }),
    ...contact
      .filter(Boolean)
      .map((text, at) => label([MARGIN + 10 + (at % 2) * 250, 157 + Math.floor(at / 2) * 14], text, quiet)),
  ];
}

/**
 * Stands below 782, where the blocks end: the rule at 796 and the texts at 809. The bank is named
 * only if the issuer has one with a RIB.
 */
function footOf({ bank, company, taxNumber }: Issuer, page: string): Shape[] {
  const texts = [company, taxNumber && `N° contribuable ${taxNumber}`, bank && `${bank.name}, RIB ${bank.rib}`];
  return [
    rule(HEIGHT - 46),
    label([MARGIN, HEIGHT - 33], texts.filter(Boolean).join(' · '), { size: 8, color: QUIET }),
    label([RIGHT, HEIGHT - 33], page, { size: 8, color: QUIET, anchor: 'end' }),
  ];
}
