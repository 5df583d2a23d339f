/** The address that served the application; a phone has none. */
export function pageOrigin(): string | undefined {
  return undefined;
}

/** Loads the page anew, with whatever version the server has by now; a phone has none. */
export const reloadPage: (() => void) | undefined = undefined;

/** A parameter of the address that the application was opened with; a phone has no address. */
export function pageParameter(_name: string): string | undefined {
  return undefined;
}
