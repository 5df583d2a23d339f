/*
 * Names the guard's stacked screens and tabs with the parameters that they take, and gives the
 * stacked ones a route table in the guard's look. Each entry holds a function that imports its
 * screen's module only when called. The tab navigator calls them all once it has mounted.
 */
import { fromBelow, inLook, type RouteTable } from '@/core/navigation/route_table';

import { GUARD_LOOK } from './kit';

export type GuardRoutes = {
  GuardPatrolRun: undefined;
  /** The `client_uuid` of a draft; without it a new report is begun. */
  GuardIncidentEdit: { id?: string } | undefined;
  GuardInstructions: undefined;
  GuardSync: undefined;
};

export type GuardTabs = {
  GuardHome: undefined;
  GuardPatrols: undefined;
  GuardLogbook: undefined;
  GuardMore: undefined;
};

/** In place of the fleet's tabs. */
export const GUARD_TABS: readonly (keyof GuardTabs)[] = ['GuardHome', 'GuardPatrols', 'GuardLogbook', 'GuardMore'];

/**
 * `load` must resolve to the component itself, so each one picks its named export out of the
 * module.
 */
export const guardRoutes: RouteTable<GuardRoutes> = inLook(GUARD_LOOK, {
  GuardPatrolRun: {
    load: () => import('./patrol_run/guard_patrol_run_screen').then((module) => module.GuardPatrolRunScreen),
  },
  GuardIncidentEdit: {
    load: () => import('./incidents/guard_incident_edit_screen').then((module) => module.GuardIncidentEditScreen),
    options: fromBelow,
  },
  GuardInstructions: {
    load: () => import('./orders/guard_instructions_screen').then((module) => module.GuardInstructionsScreen),
  },
  GuardSync: { load: () => import('./sync/guard_sync_screen').then((module) => module.GuardSyncScreen) },
});
