import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

import type { BankSynthesisReport, ExpenseCategory } from '../api/banks';

/** By the names that the server gives its categories. */
const COLORS = table<string>({
  'Versements bancaires': '#475569',
  'Mobile Money / Retraits': '#7c3aed',
  'Transferts / Fournisseurs': '#6366f1',
  'Achats / Materiel': '#2563eb',
  Transport: '#0891b2',
  Missions: '#0e7490',
  'Reglements factures': TONES.darkRed,
  'SIM / Airtime / Telecom': '#0284c7',
  'Salaires / Avances': '#db2777',
  'Motivation / Pourboires': '#c026d3',
  'Assurances / Vehicule': '#9333ea',
  'Acces portuaire': '#d97706',
  Carburant: '#65a30d',
  'Sante / Soins': '#059669',
  'Administratif / Taxes': '#a16207',
  'Courrier / Colis': '#0d9488',
  Restauration: '#ea580c',
});

export interface ShownCategory extends ExpenseCategory {
  color: string;
  /** Of the largest of its kind, in percent: how long its bar is. */
  length: number;
  /** Of all real expenses, in percent. */
  share: number;
}

/** What was spent, apart from what only changed places. */
export function splitCategories({ by_category, real_expense }: BankSynthesisReport) {
  const shown = (categories: ExpenseCategory[]): ShownCategory[] => {
    const largest = Math.max(1, ...categories.map(({ debit }) => debit));
    return categories.map((one) => ({
      ...one,
      color: COLORS[one.category] ?? '#64748b',
      length: (one.debit / largest) * 100,
      share: Math.round((one.debit / (real_expense || 1)) * 100),
    }));
  };
  return {
    expenses: shown(by_category.filter(({ is_treasury }) => !is_treasury)),
    treasury: shown(by_category.filter(({ is_treasury }) => is_treasury)),
  };
}
