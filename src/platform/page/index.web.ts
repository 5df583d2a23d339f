export function pageOrigin(): string | undefined {
  return globalThis.location?.origin;
}

export function pageParameter(name: string): string | undefined {
  return new URLSearchParams(globalThis.location?.search).get(name) ?? undefined;
}
