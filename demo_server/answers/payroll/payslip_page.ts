/** A payslip as the company prints it, in French as its papers are. */
import type { Context } from '../../context';
import { escaped } from '../../reports/output/svg';
import { endOf, nameOf, shortDay, startOf } from './months';
import { serviceOf } from './people';
import { byRule, sumOf } from './rules';
import type { Salary } from './salaries';

/**
 * Groups the rounded absolute value in threes from the right and puts the sign in front itself, so
 * the grouping only ever sees digits: -12500 gives "−12 500" and 1234567.4 gives "1 234 567". The
 * \B keeps a space from being put before the first digit when the length is a multiple of three,
 * as in "123 456".
 */
const amount = (value: number) =>
  `${value < 0 ? '−' : ''}${String(Math.round(Math.abs(value))).replace(/\B(?=(\d{3})+$)/g, ' ')}`;

/**
 * A zero gain or deduction leaves its cell blank instead of showing 0, which is why a deduction
 * line can pass 0 as its gain. The label is escaped here because it may be a note that somebody
 * typed; the count is a number or "" and goes in as it is.
 */
const row = (label: string, count: number | '', gain: number, deducted = 0) =>
  `<tr><td>${escaped(label)}</td><td>${count}</td><td>${gain ? amount(gain) : ''}</td>` +
  `<td>${deducted ? amount(deducted) : ''}</td></tr>`;

/**
 * The keys must match the `rule` of the items that itemsOf and salaryOf make. A key without an
 * entry is printed as it stands, so a new rule needs its French label here. The order of the lines
 * comes from byRule, not from this table.
 */
const RULES: Readonly<Record<string, string>> = {
  commission_recurrent: 'Commission sur abonnements',
  commission_assistant: 'Commission d’assistance',
  works: 'Prime sur travaux',
  acquisition: 'Prime d’acquisition',
  recovery: 'Prime de recouvrement',
  quality: 'Prime de qualité',
  manual: 'Ajustement de prime',
};

/**
 * Embedded in the page, so the HTML can be shown or printed without a style sheet beside it. The
 * nowrap on every cell but the first keeps a grouped amount such as 12 500 on one line.
 */
const STYLE = `
  * { box-sizing: border-box }
  body { margin: 0; padding: 20px; font: 13px/1.45 Arial, Helvetica, sans-serif; color: #1f2933; background: #fff }
  header { display: flex; flex-wrap: wrap; justify-content: space-between; gap: 12px; border-bottom: 3px solid #1d4e89;
    padding-bottom: 12px }
  h1 { margin: 0; font-size: 20px; color: #1d4e89 }
  h2 { margin: 0; font-size: 15px }
  p { margin: 2px 0 }
  .who { display: grid; grid-template-columns: repeat(auto-fit, minmax(140px, 1fr)); gap: 8px 16px; margin: 16px 0;
    padding: 12px; background: #f2f5f9; border-radius: 6px }
  .who span { display: block; font-size: 11px; color: #5b6875 }
  table { width: 100%; border-collapse: collapse }
  th { background: #1d4e89; color: #fff; font-size: 11px }
  th, td { padding: 7px 6px; text-align: right; border-bottom: 1px solid #dde3ea; font-variant-numeric: tabular-nums }
  th:first-child, td:first-child { text-align: left }
  td + td { white-space: nowrap }
  tfoot td { font-weight: bold; background: #f2f5f9 }
  .net { display: flex; justify-content: space-between; align-items: center; margin-top: 16px; padding: 12px 14px;
    border: 2px solid #1d4e89; border-radius: 6px; font-size: 18px; font-weight: bold }
  .draft { color: #b45309 }
  footer { display: flex; flex-wrap: wrap; justify-content: space-between; gap: 32px; margin-top: 24px; color: #5b6875;
    font-size: 11px }
  .sign { width: 180px; padding-bottom: 56px; border-bottom: 1px solid #9aa5b1 }
  @page { size: A4; margin: 14mm }`;

/**
 * Calculates no pay itself. The lines of works add up to `base`, those of the rules to `bonus`,
 * and salaryOf has set net to base + bonus − deductions, so the table agrees with the box below:
 * 180 000 + 12 500 − 15 000 leaves 177 500. The number is "" for a draft.
 */
export function payslipPage({ account }: Context, salary: Salary, number: string) {
  const { worker, month, works, items, base, bonus, deductions, deductionsNote, net, status } = salary;
  // The former employee has an empty name and is shown by his id instead, as "Employé n° 15". The
  // labels are constants and go in unescaped; the values are escaped where the list is joined.
  const facts = [
    ['Nom', worker.fullname || `Employé n° ${worker.id}`],
    ['Matricule', worker.matricule],
    ['Poste', worker.position || '—'],
    ['Service', serviceOf(worker).name],
    ['Date d’embauche', shortDay(worker.hired)],
    ['Mode de paiement', 'Virement'],
  ] as const;
  // For a draft the trim removes the space left by the empty number, and the status paragraph
  // takes a class and "Provisoire" in place of a number. Months end at an exclusive bound, so one
  // millisecond is taken off to print the last day of the period.
  return `<!DOCTYPE html>
<html lang="fr">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(`Bulletin de paie ${number}`.trim())}</title>
<style>${STYLE}</style>
</head>
<body>
<header>
  <div><h1>${escaped(account.company)}</h1><p>Douala, Cameroun</p><p>Tél. +237 ${escaped(account.phone)}</p></div>
  <div><h2>Bulletin de paie</h2><p>${nameOf(month, 'fr')}</p>
  <p${status === 'draft' ? ' class="draft">Provisoire' : `>N° ${escaped(number)}`}</p></div>
</header>
<section class="who">${facts.map(([name, value]) => `<div><span>${name}</span>${escaped(value)}</div>`).join('')}</section>
<table>
  <thead><tr><th>Libellé</th><th>Nombre</th><th>Gains</th><th>Retenues</th></tr></thead>
  <tbody>
    ${works.map(({ names, count, total }) => row(names[1], count, total)).join('\n    ')}
    ${byRule(items)
      .map(([rule, its]) => row(RULES[rule] ?? rule, '', sumOf(its)))
      .join('\n    ')}
    ${deductions ? row(deductionsNote || 'Retenue', '', 0, deductions) : ''}
  </tbody>
  <tfoot><tr><td>Totaux</td><td></td><td>${amount(base + bonus)}</td><td>${amount(deductions)}</td></tr></tfoot>
</table>
<div class="net"><span>Net à payer</span><span>${amount(net)} FCFA</span></div>
<footer>
  <div><p>Cotisations sociales et impôts pris en charge par l’employeur.</p>
  <p>Période du ${shortDay(startOf(month))} au ${shortDay(endOf(month) - 1)}. À conserver sans limitation de durée.</p></div>
  <div class="sign">L’employeur</div>
</footer>
</body>
</html>`;
}
