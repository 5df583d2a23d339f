/** The address that served the application; a phone has none. */
export function pageOrigin(): string | undefined {
  return undefined;
}

/** A parameter of the address that the application was opened with; a phone has no address. */
export function pageParameter(_name: string): string | undefined {
  return undefined;
}
