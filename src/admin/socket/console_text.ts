/** The measure of `size`. */
export const CONSOLE_MAX = 524_288;
const MOST_LINES = 8000;

/** What the server has said in free text. Once full it is emptied whole. */
export class ConsoleText {
  private readonly lines: string[] = [];
  private listed: readonly string[] | undefined;
  size = 0;

  push(line: string) {
    this.size += line.length + 1;
    this.lines.push(line);
    this.listed = undefined;
    if (this.size >= CONSOLE_MAX || this.lines.length > MOST_LINES) this.clear();
  }

  clear() {
    this.size = 0;
    this.lines.length = 0;
    this.listed = undefined;
  }

  /** The same list until another line comes. */
  list(): readonly string[] {
    return (this.listed ??= [...this.lines]);
  }
}
