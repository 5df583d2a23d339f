export interface Locale {
  /** The phone's locale identifier, such as "fr-CM"; empty when it has none. */
  identifier(): string;
  /** The locale that dates and numbers are formatted in by default. */
  formatting(): string;
  /** What a date formatter is asked for where its engine doesn't know the Gregorian calendar as "gregory". */
  calendar?: string;
  /** In which language the application is read aloud, as "de" or "pt-BR"; a phone's screen reader has one of its own. */
  speak(tag: string): void;
}
