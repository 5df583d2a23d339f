export function pageOrigin(): string | undefined {
  return globalThis.location?.origin;
}

export const reloadPage: (() => void) | undefined = () => globalThis.location.reload();

export function pageParameter(name: string): string | undefined {
  return new URLSearchParams(globalThis.location?.search).get(name) ?? undefined;
}
