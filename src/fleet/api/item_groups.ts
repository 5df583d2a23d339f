import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { record, rows, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

/** The requests about groups that the forms of geozones and waypoints share. */
export function groupCalls(form: string) {
  const fields = (params: Fields) => ({ frm: form, select: 'groups', ...params });
  const answer = (reply: unknown) => (typeof reply === 'string' ? reply : text(record(reply).message));
  return {
    list: async (): Promise<Row[]> => {
      const reply = accepted(await ask(fields({ task: 'list' })));
      return Array.isArray(reply) ? rows(reply) : [];
    },
    create: async (name: string) => answer(await askOnce(fields({ task: 'new', gname: name }))),
    rename: async (id: number, oldName: string, name: string) =>
      answer(await ask(fields({ task: 'rename', gid: id, ogname: oldName, gname: name }))),
    remove: async (id: number) => answer(await ask(fields({ task: 'delete', gid: id }))),
    move: async (itemId: number, id: number) => answer(await ask(fields({ task: 'move', vindex: itemId, gid: id }))),
  };
}
