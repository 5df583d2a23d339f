/** A page may not touch the cookies that a server set for itself; the server replaces them at the next sign-in. */
export function clearCookies() {}
