import { askForm, postForm } from '@/core/server/form_calls';
import { integer, isRecord, number, rows, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

/** The points that one event costs, by the code of its alarm. */
const PENALTIES = { 300: 4, 301: 2, 302: 1, 304: 1, 305: 1, 306: 1, 400: 2, 403: 2 };

/** How the account rates its drivers. */
export type ScoreSettings = Record<keyof typeof PENALTIES, number> & {
  /** Absent for a rule that is not stored yet. */
  id?: number;
  rulename: string;
  /** What a driver has at the start of a month. */
  totalscore: number;
  /** How far above the limit speeding begins, as a fraction. */
  '301_threshold': number;
};

export const DEFAULT_SCORE_SETTINGS: Readonly<ScoreSettings> = {
  rulename: 'Default Safety Rule',
  totalscore: 100,
  ...PENALTIES,
  '301_threshold': 0.1,
};

const FORM = 'DriversScoreSettings';

/** The defaults, without an id, for an account that has no rule yet. */
export async function getScoreSettings(): Promise<ScoreSettings> {
  const reply = await askForm(FORM, { task: 'list' });
  // Taken for "no rule yet", it would make the next save add a second one.
  if (!isRecord(reply) && !Array.isArray(reply)) throw new Refused('');
  const [row] = rows(reply);
  if (!row) return { ...DEFAULT_SCORE_SETTINGS };
  const { rulename, ...figures } = DEFAULT_SCORE_SETTINGS;
  const read = Object.entries(figures).map(([name, usual]) => [name, number(row[name], usual)]);
  return { id: integer(row.id, undefined), rulename: text(row.rulename) || rulename, ...Object.fromEntries(read) };
}

export async function saveScoreSettings({ id: read, ...settings }: ScoreSettings) {
  // A new rule that got no answer may be stored all the same, and an account has one.
  const id = read ?? (await getScoreSettings()).id;
  return postForm(FORM, { task: id ? 'update' : 'new', id: id ?? '', ...settings });
}
