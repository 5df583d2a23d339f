import type { Model } from '../types';
import { cabinModels } from './cabin';
import { cargoModels } from './cargo';
import { fuelModels } from './fuel';

/** Somebody's own sensor, of which the platform knows no more than that it is there. */
const unnamed: Model = {
  model: 'Unlisted sensor',
  vendor: '',
  category: '',
  descript: '',
  links: [],
  properties: [],
  actions: [],
  events: [],
};

export const MODELS: readonly Model[] = [...fuelModels, ...cargoModels, ...cabinModels, unnamed];

export const modelNamed = (name: string | undefined) => MODELS.find(({ model }) => model === name);
