export interface Locale {
  /** The phone's locale identifier, such as "fr-CM"; empty when it has none. */
  identifier(): string;
  /** The locale that dates and numbers are formatted in by default. */
  formatting(): string;
}
