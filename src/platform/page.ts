/** The address that served the application; a phone has none. */
export function pageOrigin(): string | undefined {
  return undefined;
}
