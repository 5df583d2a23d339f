import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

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

export const guardRoutes: RouteTable<GuardRoutes> = {
  GuardPatrolRun: { soon: 'Patrol' },
  GuardIncidentEdit: { soon: 'Report an incident', options: fromBelow },
  GuardInstructions: { soon: 'Post orders' },
  GuardSync: { soon: 'Synchronisation' },
};
