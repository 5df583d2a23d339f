import { ask, askOnce } from '@/core/server/ask';
import { askForm } from '@/core/server/form_calls';
import type { Fields } from '@/core/server/http';
import { rows, type Row } from '@/core/server/read';
import { accepted, carriedOut, marksOf, Refused } from '@/core/server/replies';

/** The requests about groups that the forms of geozones and waypoints share. */
export function groupCalls(form: string) {
  const fields = (params: Fields) => ({ frm: form, select: 'groups', ...params });
  return {
    list: async (): Promise<Row[]> => {
      const reply = await askForm(form, { select: 'groups', task: 'list' });
      return Array.isArray(reply) ? rows(reply) : [];
    },
    create: async (name: string) => carriedOut(unlessRefused(await askOnce(fields({ task: 'new', gname: name })))),
    rename: async (id: number, oldName: string, name: string) =>
      carriedOut(unlessRefused(await ask(fields({ task: 'rename', gid: id, ogname: oldName, gname: name })))),
    remove: async (id: number) => carriedOut(unlessRefused(await ask(fields({ task: 'delete', gid: id })))),
    /** Nobody looks afterwards where the item is, and the server may say nothing of it. */
    move: async (itemId: number, id: number) =>
      accepted(unlessRefused(await ask(fields({ task: 'move', vindex: itemId, gid: id })))),
  };
}

/** "EXISTS" in a refusal says that the name is taken, "NOT_EMPTY" that the group holds items. */
function unlessRefused(reply: unknown) {
  const marks = marksOf(reply);
  if (/EXISTS|NOT_EMPTY|_ERROR_/.test(marks)) throw new Refused(marks);
  return reply;
}
