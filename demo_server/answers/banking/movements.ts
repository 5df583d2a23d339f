/** Money that the company moves itself. What customers pay stands in the books, and nowhere else. */
import { perWorld } from '../../world/kept';
import { seedMovements } from './spending';

/** Between two banks it is one movement that both ledgers show, so that no money is lost on the way. */
export interface Movement {
  id: number;
  /** The bank that it leaves and the one that it reaches; 0 for the world outside. */
  from: number;
  to: number;
  amount: number;
  at: number;
  /** The bank's own day, as "2026-03-11"; "" for none. */
  valueDay: string;
  label: string;
  description: string;
}

export const movementsOf = perWorld(seedMovements);
