/**
 * First and last names to draw people from, with the first names split in two so that a
 * replacement can come from the same half.
 */
export const firstNames = [
  'Awa',
  'Blaise',
  'Carine',
  'Désiré',
  'Estelle',
  'Franck',
  'Grâce',
  'Hervé',
  'Inès',
  'Joël',
  'Koffi',
  'Lydie',
  'Marcel',
  'Nadège',
  'Olivier',
  'Pauline',
  'Raoul',
  'Sandrine',
  'Thierry',
  'Ursule',
  'Victor',
  'Yvonne',
  'Zacharie',
];

/**
 * A woman's name added above has to be added here too, spelled alike, or it lands among the men.
 */
const women = 'Awa Carine Estelle Grâce Inès Lydie Nadège Pauline Sandrine Ursule Yvonne'.split(' ');
const men = firstNames.filter((name) => !women.includes(name));

/** What else somebody of this name may be called. */
export const namesBeside = (first: string) => (women.includes(first) ? women : men);

export const lastNames = [
  'Abena',
  'Bilong',
  'Dikoum',
  'Ebongue',
  'Fotso',
  'Kamdem',
  'Lobe',
  'Mbappou',
  'Ndongo',
  'Njoya',
  'Owona',
  'Penda',
  'Sadi',
  'Tchoumi',
  'Wandji',
  'Yondo',
];
