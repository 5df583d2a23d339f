import type { ReactNode } from 'react';

/** A browser's page has none. */
export const WindowSigns = ({ children }: { white?: boolean; children: ReactNode }) => children;
