import { config } from '@/config';
import { applicationId as installedId } from '@/platform/application_id';

/** True only in the build for patrols, whose first screen after sign-in is the guard application. */
export const isPatrovaBuild = () => config.flavor === 'guard';

export const buildFlavor = () => config.flavor || 'unknown';

export const applicationId = () => installedId || null;
