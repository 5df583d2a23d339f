import { createContext } from 'react';

/** The empty room at each side of a page's column. A window over the page has none. */
export const PageMargin = createContext(0);
