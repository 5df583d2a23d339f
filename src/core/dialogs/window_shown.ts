import { createContext, use } from 'react';

/** Whether the window around has come. The application's own is always there. */
export const WindowShown = createContext(true);

export const useWindowShown = () => use(WindowShown);
