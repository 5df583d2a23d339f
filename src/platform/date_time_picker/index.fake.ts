/*
 * Lets a test play the user: `ask` leaves its question in `asked` and returns a promise, which
 * `choose` or `dismiss` later settles through the one shared `answer`.
 */
import type { DateTimePicker, DateTimeQuestion } from './types';

interface Controls {
  /** The question that shows now. */
  asked: DateTimeQuestion | undefined;
  choose(moment: Date): void;
  dismiss(): void;
}

let answer: (moment: Date | undefined) => void = () => {};

function close(moment: Date | undefined) {
  dateTimePicker.asked = undefined;
  answer(moment);
}

export const dateTimePicker: DateTimePicker & Controls = {
  asked: undefined,
  ask(question) {
    dateTimePicker.asked = question;
    return new Promise((resolve) => {
      answer = resolve;
    });
  },
  choose: close,
  dismiss: () => close(undefined),
};
