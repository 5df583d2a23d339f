import { render, renderHook, screen } from '@testing-library/react-native';

import { I18nProvider } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { ThemeProvider } from '@/core/theme/theme';
import { settle } from '@/kit/testing';
import { storage } from '@/platform/storage';

import type { BankAccount } from '../api/banks';
import { CASH, MOBILE_MONEY } from './labels';
import { PaymentFields, useBankOf } from './payment_fields';

test('the company’s banks keep their names in every language', async () => {
  await storage.set('torvane_lang', 'es');
  const names = ['Orange', 'Main account'];
  const banks = { data: names.map((name, at) => ({ id: at + 1, name })) } as Loaded<BankAccount[]>;
  const field = <Value,>(value: Value) => ({ value, onChange: jest.fn() });
  render(
    <I18nProvider>
      <ThemeProvider>
        <PaymentFields banks={banks} method={field(3)} bank={field(1)} notes={field('')} />
      </ThemeProvider>
    </I18nProvider>,
  );
  await settle();
  for (const text of ['Efectivo', ...names]) expect(screen.getByText(text)).toBeTruthy();
  // A bank may be called like a method.
  for (const group of ['Método', 'Banco']) expect(screen.getByLabelText(group)).toBeTruthy();
});

test('the first cash and mobile money go to no bank', () => {
  const banks = { data: [{ id: 51 }] } as Loaded<BankAccount[]>;
  const bankOf = (method: number) => renderHook(() => useBankOf(method, banks, undefined)).result.current.bankid;
  expect([1, CASH, MOBILE_MONEY].map(bankOf)).toEqual([51, 0, 0]);
});
