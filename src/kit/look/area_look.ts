import { createContext } from 'react';

import type { AreaLook } from '@/core/navigation/route_table';

/**
 * The accent of everything below, sheets and dialogs included. A screen has it from its area's route table (`inLook`);
 * a part of a screen that has its own colour stands in `<Look value={…}>`.
 */
export const Look = createContext<AreaLook | undefined>(undefined);
