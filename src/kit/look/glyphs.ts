/** Code points of the icon font that the blocks and most screens use. */
export const UI_GLYPHS = {
  back: 'arrow-left1',
  search: 'search',
  close: 'cross',
  filter: 'filter1',
  add: 'tnvadd',
  del: 'tnvdelete',
  edit: 'pencil',
  check: 'checkmark-circle',
  refresh: 'retweet',
  warning: 'warning',
} as const;

/** Says "nothing here", where the warning says "failed". */
export const EMPTY_TRAY = 'nodatabeifen';
