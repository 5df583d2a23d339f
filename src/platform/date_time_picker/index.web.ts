/*
 * Asks for a date or a time in a dialog inside the page. Either builder returns a `field` to show
 * and a `read` function over its inputs; `ask` shows the first and calls the second only after the
 * accepting button. `dayText` and `readDay` translate between a Date and the text of a date input,
 * both in local time.
 */
import { askInPage, element } from '../browser/page_dialog';
import type { DateTimePicker, DateTimeQuestion } from './types';

const FIELD = `box-sizing: border-box; flex: 1; min-width: 0; min-height: 48px; padding: 8px 12px; font: inherit;
  border: 1px solid #8888; border-radius: 10px; background: Field; color: FieldText;`;

export const dateTimePicker: DateTimePicker = {
  async ask(question) {
    const { field, read } = question.mode === 'date' ? dateField(question) : timeField(question);
    const { title, accept, dismiss } = question.texts;
    const buttons = [{ text: dismiss, style: 'cancel' }, { text: accept }];
    const pressed = await askInPage({ title, field, dark: question.dark, buttons });
    // The number is a place in `buttons`: 1 is the accepting one, and any other answer counts as
    // leaving.
    return pressed === 1 ? read() : undefined;
  },
};

function row(...children: (HTMLElement | string)[]) {
  const field = element('div', 'display: flex; align-items: center; gap: 8px; margin-top: 8px;');
  field.append(...children);
  return field;
}

function dateField({ value, earliest, latest, texts }: DateTimeQuestion) {
  const input = element('input', FIELD);
  input.type = 'date';
  input.required = true;
  input.value = dayText(value);
  input.min = earliest ? dayText(earliest) : '';
  // Without a limit of its own the year is still held to four digits, as a date input may take
  // longer ones.
  input.max = dayText(latest ?? new Date(9999, 11, 31));
  input.ariaLabel = texts.title;
  return { field: row(input), read: () => readDay(input.value, value) };
}

/** Two lists, as the browser's own time field counts to 12 in some languages. */
function timeField({ value, texts }: DateTimeQuestion) {
  const hours = numbers(24, value.getHours(), `${texts.title} (h)`);
  const minutes = numbers(60, value.getMinutes(), `${texts.title} (min)`);
  const read = () => {
    const chosen = new Date(value);
    // An option's index equals its number, so no text is parsed: index 9 means 09. Seconds and
    // milliseconds become zero.
    chosen.setHours(hours.selectedIndex, minutes.selectedIndex, 0, 0);
    return chosen;
  };
  return { field: row(hours, ':', minutes), read };
}

function numbers(count: number, selected: number, label: string) {
  const list = element('select', FIELD);
  list.append(...Array.from({ length: count }, (_, number) => element('option', '', two(number))));
  list.selectedIndex = selected;
  list.ariaLabel = label;
  return list;
}

export function readDay(text: string, before: Date) {
  // Months count from 1 in the text and from 0 in a Date, so '2026-02-28' sets month 1. All three
  // parts are set in one call: moving 31 January to February first would overflow into March.
  const [year = 0, month = 1, day = 1] = text.split('-').map(Number);
  const chosen = new Date(before);
  // The constructor would take the year 26 for 1926.
  chosen.setFullYear(year, month - 1, day);
  return chosen;
}

function dayText(date: Date) {
  return `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

function two(value: number) {
  return String(value).padStart(2, '0');
}
