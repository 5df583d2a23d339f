/** What each map style paints with. Lists hold one colour for each tone of a field, block or house. */
export interface MapColors {
  land: string;
  /**
   * Needs four colours, since country() gives fields the tones 0 to 3.
   */
  fields: string[];
  forest: string;
  /**
   * The last two of the eight digits are the opacity. It has to be low, because a hill is a pile
   * of rings lying on one another and the colour gathers towards the top: ten rings at 06, about 2
   * percent each, add up to some 21 percent.
   */
  hill: string;
  sand: string;
  water: string;
  ground: string;
  /**
   * Five colours here and for the houses, as streetMap and houseMap draw tones from 0 to 4.
   */
  blocks: string[];
  houses: string[];
  houseEdge: string;
  park: string;
  tree: string;
  casing: string;
  highway: string;
  highwayCasing: string;
  avenue: string;
  street: string;
  name: string;
  quietName: string;
  /**
   * Opacity may be part of this colour too: e0 is about 88 percent.
   */
  halo: string;
  waterName: string;
  parkName: string;
}

/**
 * The base of several styles below, so a change here shows in each of them that doesn't replace
 * that colour.
 */
const plan: MapColors = {
  land: '#eef1e6',
  fields: ['#e9eedd', '#edf0e0', '#e6ecd8', '#f0f1e4'],
  forest: '#cfe3bd',
  hill: '#8a7a4a06',
  sand: '#f3e7c4',
  water: '#a5cfe8',
  ground: '#eeebe4',
  blocks: ['#f5f2ec', '#f5f2ec', '#f3efe8', '#f1eee9', '#f4efe3'],
  houses: ['#e3ddd3', '#e0dacf', '#e6e0d6', '#ddd7cd', '#e4dccd'],
  houseEdge: '#d2cabd',
  park: '#c4e3ae',
  tree: '#9ccb85',
  casing: '#d9d3c8',
  highway: '#fbd16f',
  highwayCasing: '#e0a63c',
  avenue: '#fff0bd',
  street: '#ffffff',
  name: '#4a4a4a',
  quietName: '#7b776f',
  halo: '#ffffffe0',
  waterName: '#3f7fa8',
  parkName: '#4b7f36',
};

/**
 * Written out in full, taking nothing from the day plan. Its hills are a thin white, so they grow
 * lighter towards the top, not darker.
 */
const night: MapColors = {
  land: '#1b2330',
  fields: ['#1d2633', '#1c2531', '#1e2835', '#1a222e'],
  forest: '#1b2f2c',
  hill: '#ffffff03',
  sand: '#2a2f36',
  water: '#0e1a2b',
  ground: '#212a38',
  blocks: ['#263040', '#263040', '#28323f', '#252f3e', '#293341'],
  houses: ['#303b4c', '#2e394a', '#323e50', '#2d3747', '#343f50'],
  houseEdge: '#3c485b',
  park: '#1f3a33',
  tree: '#2c5246',
  casing: '#1a212d',
  highway: '#8a6d3a',
  highwayCasing: '#4b3d25',
  avenue: '#566277',
  street: '#3d495c',
  name: '#d5dbe6',
  quietName: '#94a0b3',
  halo: '#161d28e0',
  waterName: '#5d84ad',
  parkName: '#72a88c',
};

/**
 * The spread stands first in a style, so that the colours after it win. "liberty" is the plan
 * itself and the others share its lists, so none of these may be altered in place. The check at
 * the end demands every colour of each style, yet keeps the exact style names in the type.
 */
export const mapColors = {
  liberty: plan,
  bright: {
    ...plan,
    land: '#f4f2e7',
    water: '#8cc7ee',
    park: '#b4e093',
    highway: '#ffb14e',
    highwayCasing: '#e08a1e',
    avenue: '#ffe27a',
  },
  positron: {
    ...plan,
    land: '#f4f4f3',
    fields: ['#f2f2f1', '#f3f3f2', '#f1f1f0', '#f4f4f3'],
    forest: '#e8ece7',
    sand: '#efeeea',
    water: '#cfd8dd',
    ground: '#efefee',
    blocks: ['#f6f6f5', '#f6f6f5', '#f4f4f3', '#f5f5f4', '#f3f3f2'],
    houses: ['#e9e9e8', '#e7e7e6', '#eaeae9', '#e6e6e5', '#e8e8e7'],
    houseEdge: '#dededd',
    park: '#e3eadf',
    tree: '#d0dccb',
    casing: '#dddddc',
    highway: '#ffffff',
    highwayCasing: '#c9c9c8',
    avenue: '#ffffff',
    name: '#5a5f63',
    quietName: '#8d9296',
    waterName: '#8597a1',
    parkName: '#84957d',
  },
  dark: night,
  terrain: { ...plan, land: '#e8eddb', forest: '#c2dcae', hill: '#8f764222', ground: '#ebe6da' },
  satellite: {
    land: '#4b5a35',
    fields: ['#56653a', '#6b6f43', '#465733', '#7a7449'],
    forest: '#2c4226',
    hill: '#1f2a1409',
    sand: '#c9b98c',
    water: '#1d3d4f',
    ground: '#77705f',
    blocks: ['#7d7663', '#736f5a', '#6a6d50', '#857b69', '#7a7058'],
    houses: ['#b5a28a', '#a8674c', '#c9c2b4', '#8f8a80', '#b97f5e'],
    houseEdge: '#4a4438',
    park: '#40592e',
    tree: '#2b4222',
    casing: '#5d574a',
    highway: '#a7a197',
    highwayCasing: '#5d574a',
    avenue: '#9a9489',
    street: '#8d877b',
    name: '#ffffff',
    quietName: '#f0efe9',
    halo: '#000000b0',
    waterName: '#cfe6f2',
    parkName: '#d7ebc8',
  },
} satisfies Record<string, MapColors>;
