import { NOW, start } from '../testing';

export type Params = Record<string, string | number>;
export type Line = Record<string, string | number | null>;

export const YESTERDAY = { date1: '2026-03-10', date2: '2026-03-10' };

/** Somebody who is signed in and asks for reports. */
export function reader(name = 'demo', now = NOW) {
  const server = start(name, now);
  const ask = (params: Params) => server.ask({ ...server.own, ...params });
  const table = (rep: string, params: Params = {}) =>
    ask({ rep, format: 'json', limit: 5000, ...params }) as {
      columns: string[];
      rows: Line[string][][];
      total: number;
    };
  const fleet = server.demo.world.fleet(
    server.demo.world.accounts.find(({ id }) => id === Number(server.reply.accid))!,
  );
  return {
    ...server,
    fleet,
    ask,
    table,
    lines(rep: string, params: Params = {}): Line[] {
      const { columns, rows } = table(rep, params);
      return rows.map((row) => Object.fromEntries(columns.map((column, at) => [column, row[at] ?? null])));
    },
    pages(rep: string, params: Params = {}) {
      const reply = ask({ rep, format: 'pdf', zoom: 1.5, ...params }) as {
        rows: { content: string }[];
        totalCount: number;
      };
      return { total: reply.totalCount, pages: reply.rows.map(({ content }) => content) };
    },
    async file(rep: string, format: string, asked: Params = {}) {
      const all = Object.entries({ ...server.own, rep, format, target: 1, ...asked });
      const params = Object.fromEntries(all.map(([key, value]) => [key, String(value)]));
      const { status, body } = server.demo.answer({ method: 'GET', path: '/Helper', params });
      return { status, bytes: status === 200 ? Buffer.from((await body) as Uint8Array) : Buffer.alloc(0) };
    },
  };
}

export const sumOf = (lines: Line[], key: string) => lines.reduce((all, line) => all + Number(line[key]), 0);
