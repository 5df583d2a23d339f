/*
 * Passes its children straight through, with no status bar to wait for.
 */
import type { ReactNode } from 'react';

export const UnderWhiteSigns = ({ children }: { children: ReactNode }) => children;
