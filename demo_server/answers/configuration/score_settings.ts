/*
 * Keeps the driver score rule of an account and answers the list, new and update requests for it.
 * The three handlers share one array per account, and both writing handlers end in the same
 * routine, which checks the figures before it touches the rule. A refused form therefore leaves a
 * kept rule as it was.
 */
import { refused, type Answers } from '../../context';
import { OWNER } from '../../world/accounts';
import { perAccount } from '../../world/kept';
import { DONE, managing } from '../messaging/records';

const FORM = 'frm/DriversScoreSettings';
const FIGURES = ['totalscore', '300', '301', '302', '304', '305', '306', '400', '403', '301_threshold'] as const;

type Rule = Record<string, number | string>;

/** One rule at most. An account without one goes by the usual figures. */
const rulesOf = perAccount(({ account }): Rule[] => {
  // An empty list leaves room for one new rule; the owner's account starts with one, so its first
  // "new" is refused.
  if (account.id !== OWNER) return [];
  const penalties = { 300: 10, 301: 3, 302: 1, 304: 2, 305: 1, 306: 1, 400: 2, 403: 2 };
  return [{ id: 1, rulename: 'Demo Fleet drivers', totalscore: 100, ...penalties, '301_threshold': 0.1 }];
});

const store = (params: Record<string, string>, rule: Rule) => {
  // Negated so that a missing or unreadable figure, which becomes NaN and fails the comparison, is
  // refused along with -1. Zero passes.
  if (FIGURES.some((name) => !(Number(params[name]) >= 0))) return refused('_WRONG_VALUE_');
  for (const name of FIGURES) rule[name] = Number(params[name]);
  rule.rulename = params.rulename ?? '';
  return DONE;
};

export const scoreAnswers: Answers = {
  [`${FORM}/list`]: ({ fleet }) => ({ success: true, rows: rulesOf(fleet) }),
  [`${FORM}/new`]: managing(({ fleet, params, world }) => {
    const rules = rulesOf(fleet);
    if (rules.length) return refused('_REC_EXISTS_');
    const rule = { id: world.nextId() };
    const stored = store(params, rule);
    // The rule joins the list only after a successful store, recognised by the DONE object itself.
    if (stored === DONE) rules.push(rule);
    return stored;
  }),
  [`${FORM}/update`]: managing(({ fleet, params }) => {
    const rule = rulesOf(fleet).find(({ id }) => id === Number(params.id));
    return rule ? store(params, rule) : refused('_NOT_FOUND_');
  }),
};
