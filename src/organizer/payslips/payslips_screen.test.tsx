/*
 * Drives the payslips screen from its list to the share sheet, with a demo server and fakes for
 * files, printer and sharing. Both tests go through open, which sets the replies before it signs
 * in and renders, and then press their way to a payslip.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';
import { files } from '@/platform/files/index.fake';
import { keptFiles } from '@/platform/kept_files/index.fake';
import { printer } from '@/platform/pdf/index.fake';
import { shareSheet } from '@/platform/share/index.fake';

import { PayslipsScreen } from './payslips_screen';

const server = useDemoServer();
beforeEach(() => {
  jest.useFakeTimers();
  // The fakes are module-level objects that the tests share, so pages printed or a failure set in
  // one test would otherwise reach the next.
  [files, keptFiles, printer, shareSheet].forEach((fake) => fake.reset());
});
afterEach(() => jest.useRealTimers());

const PAGE = '<html><body>Net: 5</body></html>';

async function open(payslip: object) {
  // The overrides are spread last and into both replies, so the list row and the opened payslip
  // agree; the null fullname is why the card is found as "Employee #7".
  server.reply('PayslipGenerator/list_payslips', { rows: [{ id: '42', fullname: null, employee_id: 7, ...payslip }] });
  server.reply('PayslipGenerator/get_payslip', { id: '42', html: PAGE, ...payslip });
  await server.signIn();
  await show(<PayslipsScreen />);
  await wait(500);
}

test.each([
  [{ bulletin_number: '../2025/03' }, '../2025/03', 'payslip_.._2025_03.pdf'],
  [{ bulletin_number: null }, '#42', 'payslip_42.pdf'],
])('a payslip is handed on as a PDF whose name leads into no folder', async (payslip, title, filename) => {
  await open(payslip);
  // Stands for the printed file, so that the last assertion can show it gone once its copy is
  // kept.
  files.kept.set('file:///cache/Print/1.pdf', new Uint8Array([37, 80]));
  await press(/^Employee #7/);
  expect(screen.getByRole('header', { name: title })).toBeTruthy();
  await press('Share');
  expect(printer.pages).toEqual([PAGE]);
  expect(shareSheet.shared).toMatchObject([{ filename, mimeType: 'application/pdf' }]);
  expect([...keptFiles.kept.keys()]).toEqual([`/documents/Documents/${filename}`]);
  expect(shareSheet.shared[0]?.uri).toBe(`file:///documents/Documents/${filename}`);
  expect([...files.kept.keys()]).toEqual([]);
});

test('what cannot be read or printed says so', async () => {
  await open({});
  printer.failing = true;
  await press(/^Employee #7/, 'Share');
  expect(screen.getByText('The page cannot be printed.')).toBeTruthy();
  await press('OK', 'Back');
  // Only the reply for a single payslip changes, so the row can still be pressed.
  server.reply('PayslipGenerator/get_payslip', { success: false });
  await press(/^Employee #7/);
  expect(screen.getByText('Payslip not found.')).toBeTruthy();
});
