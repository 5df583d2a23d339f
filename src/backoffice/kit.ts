/** The accent of each catalogue's pages, and the pictogram of an empty one. */
import type { AreaLook } from '@/core/navigation/route_table';

export const ARTICLES: AreaLook = { accent: '#ad6aad', glyph: 'boxfragilelogisticsthissideupup' };
export const MANUALS: AreaLook = { accent: '#35500b', glyph: 'addressbadgebasebloggingbookbookmarkdiaryed' };
export const CONFIG: AreaLook = { accent: '#607d8b', glyph: 'cog' };
export const CUSTOMERS: AreaLook = { accent: '#e77b19', glyph: 'affiliateallianceaudiencebusinessbusinessmanc' };
export const AIRTIME: AreaLook = { accent: '#ff10fc', glyph: 'simcard' };
