export interface DateTimeQuestion {
  mode: 'date' | 'time';
  /** What the picker shows first. A chosen date keeps this time of day, a chosen time keeps this date. */
  value: Date;
  /** Limits of a date; a time has none. */
  earliest?: Date;
  latest?: Date;
  dark: boolean;
  texts: { title: string; accept: string; dismiss: string };
}

export interface DateTimePicker {
  /** The chosen moment; undefined when the user left without choosing. */
  ask(question: DateTimeQuestion): Promise<Date | undefined>;
}
