/**
 * Accent colour for icons and figures, shared so that they match.
 */
export const ORG_ACCENT = '#f60ab1';
