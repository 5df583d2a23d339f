/** Code points of the icon font that the blocks and most screens use. */
export const UI_GLYPHS = {
  back: 59425,
  search: 59109,
  close: 59691,
  filter: 59301,
  add: 59187,
  del: 59690,
  edit: 58947,
  check: 59233,
  refresh: 59289,
  warning: 59387,
} as const;
