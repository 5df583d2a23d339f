/**
 * For random tests: an accountant works over a line that loses and delays, on a server that writes as it likes, and a
 * colleague beside him.
 */
import { badLine, dice, inShort, rewritten } from '@/core/bad_line';
import { CREDENTIAL_KEYS, tokenStorage, type Credentials } from '@/core/server/credentials';
import { currentWire, NothingSent, setWire, type Wire } from '@/core/server/wire';
import { clearAllCaches } from '@/core/state/caches';
import { agreeing, type Agree, type Question } from '@/core/state/write';
import type { DemoServer } from '@/core/testing';

import { movementsOf } from '../../demo_server/answers/banking/movements';
import {
  INVOICE,
  ledgerOf,
  PENDING,
  type BillingDocument,
  type Line,
  type Payment,
} from '../../demo_server/answers/invoicing/books';
import { clientsOf } from '../../demo_server/world/clients';

const HISTORIES = 400;
export const TODAY = '2026-11-05';
export const CUSTOMER = 100;
const ACCOUNT = 50;
const NEXT_ACCOUNT = 200;
const NO = 'No';

interface Expected {
  /** Whether a question gets a yes. */
  answer?: (question: Question) => boolean;
  /** What else than "done" may be told though the line was merely slow. */
  orElse?: (told: string) => boolean;
}

export function openOffice(server: DemoServer) {
  let me: Credentials;
  let demo: Wire;
  let calm: Wire;
  /** Now and then the server has too much to do, and refuses whatever comes. */
  let isBusy = false;

  const office = {
    by: dice(1),
    /** Something went wrong since the last press, be it only one answer. */
    isFaulty: false,
    /** What the colleague may do at once: between two presses, or after a change of mine has arrived or got lost. */
    colleague: (_isAfter: boolean) => {},
    next: () => ++serial,
    books: () => ledgerOf(server.demo.world),
    movements: () => movementsOf(server.demo.world),

    /** Asked whether an equal one is to stand beside others, he mostly agrees; `known` holds beside which. */
    agreeingTo:
      (known: Set<unknown>) =>
      ({ of }: Question) => {
        if (office.by.random() < 0.3) return false;
        for (const id of of as number[]) known.add(id);
        return true;
      },

    /** Adds one to the books. */
    invoice(more: Partial<BillingDocument> = {}): BillingDocument {
      const { documents } = office.books();
      const number = Math.max(4100, ...documents.map((one) => one.number)) + 1;
      const document: BillingDocument = {
        id: number * 10,
        number,
        type: INVOICE,
        client: clientsOf(server.demo.world)[0]!,
        at: Date.now(),
        descript: 'Équipement',
        lines: [lineOf(1000)],
        vat: 0,
        discount: 0,
        discountKind: 0,
        month: 11,
        year: 2026,
        valid: false,
        autogen: false,
        declared: false,
        settled: [],
        printed: {},
        ...more,
      };
      documents.push(document);
      return document;
    },
    payment(more: Partial<Payment> = {}): Payment {
      const payment: Payment = {
        id: 900 + office.next(),
        client: clientsOf(server.demo.world)[0]!,
        at: Date.now(),
        amount: 1000,
        method: 1,
        invoices: '4101',
        bankid: 0,
        descript: '',
        type: 1,
        status: PENDING,
        vat: 0,
        holdVat: false,
        holdIs: false,
        ...more,
      };
      office.books().payments.push(payment);
      return payment;
    },

    async histories(play: () => Promise<void>) {
      for (let history = 1; history <= HISTORIES; history++) {
        begin(history);
        await play().catch((failure: Error) => {
          failure.message = `History ${history}: ${failure.message}`;
          throw failure;
        });
      }
    },

    /** Reads while nothing goes wrong. */
    async calmly<Result>(read: () => Promise<Result>) {
      const line = currentWire();
      isBusy = false;
      setWire(calm);
      const result = await read();
      setWire(line);
      isBusy = true;
      return result;
    },

    /** What one press comes to, after whatever is still under way has come to its end, too. */
    async press(work: (agree: Agree) => Promise<unknown>, { answer, orElse }: Expected = {}) {
      let told = '';
      office.isFaulty = false;
      const answerTo = async (question: Question) => {
        if (!answer?.(question)) throw new Error(NO);
        office.colleague(false);
      };
      void agreeing(answerTo, work).then(
        () => (told = 'done'),
        (failure: Error) => (told = failure instanceof NothingSent ? 'nothing sent' : failure.message || 'refused'),
      );
      const isLeaving = office.by.random() < 0.1;
      if (isLeaving) {
        await jest.advanceTimersByTimeAsync(office.by.random() * 30_000);
        tokenStorage.updateCache({ ...me, accountId: NEXT_ACCOUNT });
      }
      while (!told) await jest.advanceTimersByTimeAsync(1000);
      await jest.advanceTimersByTimeAsync(70_000);
      const foreign = server.requests.filter(({ params }) => params.acc_id !== String(ACCOUNT));
      expect(foreign.map(({ params }) => params.task).filter(isChange)).toEqual([]);
      if (isLeaving) return 'left';
      if (!office.isFaulty && told !== NO && !orElse?.(told)) expect(told).toBe('done');
      return told;
    },
  };

  let serial = 0;
  function begin(history: number) {
    const by = dice(history);
    Object.assign(office, { by, colleague: () => {} });
    serial = 0;
    jest.setSystemTime(new Date(`${TODAY}T09:00`));
    void clearAllCaches();
    tokenStorage.updateCache(me);
    server.requests.length = 0;
    office.movements().length = 0;
    Object.assign(office.books(), { documents: [], payments: [] });
    const isShort = by.random() < 0.5;
    const onFault = () => (office.isFaulty = true);
    const send: Wire['send'] = async (request) => {
      if (isBusy && by.random() < 0.03) {
        onFault();
        return { status: 200, headers: {}, body: '{"success":false,"msg":"Too many connections"}' };
      }
      const reply = await demo.send(request);
      const body = String(rewritten(reply.body, by));
      return { ...reply, body: isShort ? inShort(body) : body };
    };
    calm = { ...demo, send };
    const isAnyChange = (address: string) => isChange(/\btask=(\w+)/.exec(address)?.[1]);
    setWire(badLine(calm, { dice: by, isChange: isAnyChange, between: () => office.colleague(true), onFault }));
    isBusy = true;
  }

  beforeEach(async () => {
    await server.signIn('partner');
    me = { token: tokenStorage.syncGet(CREDENTIAL_KEYS.TOKEN), accountId: ACCOUNT, subId: -1 };
    demo = currentWire();
    // Of thousands of customers, whom every answer goes through.
    const clients = clientsOf(server.demo.world);
    clients.splice(
      0,
      Infinity,
      clients.find(({ id }) => id === CUSTOMER)!,
    );
    jest.useFakeTimers();
  });
  afterEach(() => jest.useRealTimers());
  return office;
}

const isChange = (task = '') => !/^(list|getnum|unpaid_invoices)$/.test(task);

export const lineOf = (price: number): Line => ({
  qty: 1,
  name: 'Balise d’essai',
  details: '',
  vehicles: 0,
  price,
  mode: 'P',
  usage: '',
  code: '',
});

/** Texts as a server may have written them. */
export const plainly = (...texts: readonly (string | undefined)[]) => texts.join(' ').replaceAll('’', "'");
