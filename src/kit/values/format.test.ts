import { fmtDate } from './format';

jest.mock('expo-localization', () => ({ getLocales: () => [{ languageTag: 'th-TH' }] }));
jest.mock('@/platform/locale', () => jest.requireActual<object>('@/platform/locale/index.ts'));

test('a Thai phone writes the years of the reports, not its own', () => {
  const { DateTimeFormat } = Intl;
  // As the phone's engine does.
  const calendars: Record<string, string | undefined> = { gregory: undefined, iso8601: 'gregory' };
  jest
    .spyOn(Intl, 'DateTimeFormat')
    .mockImplementation(
      (tag, options) => new DateTimeFormat(tag, { ...options, calendar: calendars[options?.calendar ?? ''] }),
    );
  expect(fmtDate(new Date(2026, 2, 10))).toBe('10/03/2026');
});
