import type { Report } from '../types';
import { TRIP_REPORTS } from './trips';

/** By the class that a client asks for. */
export const REPORTS: Record<string, Report> = { ...TRIP_REPORTS };
