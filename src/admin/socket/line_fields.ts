/** The fields of a line. For what it doesn't know the server may write a word that says nothing to people. */
export const fieldsOf = (line: string, mark: string) =>
  line.split(mark).map((field) => (/^\s*(null|undefined|nan)\s*$/i.test(field) ? '' : field));
