import { askOnce } from '@/core/server/ask';
import { askForm } from '@/core/server/form_calls';
import { fields, flag, integer, optionalText, rows, text, type Row } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';
import { readPages, type PageAsked } from '@/core/state/pages';

export type SubUserForm = ReturnType<typeof readForm>;
const readForm = fields({
  /** The login name. */
  user: text,
  fullname: text,
  /** 0 read-only, 1 standard, 2 advanced, 3 admin. */
  level: (value) => integer(value, 1),
  email: text,
  phoneno: text,
  active: flag,
  /** Whether the login ends on the day `expire`, "YYYY-MM-DD". */
  is_expire: flag,
  expire: text,
});

export interface SubUser extends SubUserForm {
  id: number;
  /** What he may see, and his language: nobody edits them here, and a change must not lose them. */
  kept: Readonly<Partial<Record<(typeof KEPT)[number], string>>>;
}

const FORM = 'SubUsers';
const KEPT = ['lang', 'vgroups', 'dgroups', 'tgroups', 'plugins'] as const;

export const SUB_USER_PAGES = { size: 500, keyOf: ({ id }: SubUser) => id };

export async function pageOfSubUsers(query: string, { start, limit }: Omit<PageAsked, 'page'>) {
  const page = { start, limit, sort: 'fullname', dir: 'ASC' };
  return { rows: rows(await askForm(FORM, { task: 'list', ...page, query })).map(readSubUser) };
}

/** Every sub-user that the search finds, however many there are. */
export const listSubUsers = (query = '') => readPages((asked) => pageOfSubUsers(query, asked), SUB_USER_PAGES);

const readSubUser = (row: Row): SubUser => ({
  ...readForm(row),
  id: integer(row.id),
  kept: Object.fromEntries(KEPT.map((name) => [name, optionalText(row[name])])),
});

export async function createSubUser(form: SubUserForm, password: string): Promise<void> {
  const kept = { lang: 'fr', vgroups: '', dgroups: '', tgroups: '', plugins: '' };
  carriedOut(await askOnce({ frm: FORM, task: 'new', ...fieldsOf(form, password, kept) }));
}

/** Without a password he keeps the one that he has. */
export async function updateSubUser({ id, kept }: SubUser, form: SubUserForm, password = ''): Promise<void> {
  await askForm(FORM, { task: 'update', id, ...fieldsOf(form, password, kept) });
}

function fieldsOf(form: SubUserForm, xkey: string, { plugins, ...seen }: SubUser['kept']) {
  const { user, fullname, level, email, phoneno, active, is_expire, expire } = form;
  const until = { active: Number(active), is_expire: Number(is_expire), expire };
  return { user, fullname, xkey, level, email, phoneno, ...seen, ...until, plugins };
}

export async function deleteSubUser(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}
