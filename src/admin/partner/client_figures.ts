import type { PartnerAccount } from '@/core/session/partner_accounts';

const TOP = 5;

const isExpired = ({ expire }: PartnerAccount) => expire < -1;
const isLocked = ({ locked }: PartnerAccount) => locked === 1;

export function figuresOf(clients: readonly PartnerAccount[]) {
  const sum = (of: 'cnt' | 'on' | 'dis') => clients.reduce((total, client) => total + client[of], 0);
  return {
    vehicles: sum('cnt'),
    connected: sum('on'),
    offline: sum('dis'),
    expired: clients.filter(isExpired).length,
    locked: clients.filter(isLocked).length,
    active: clients.filter((client) => !isExpired(client) && !isLocked(client)).length,
  };
}

/** Those with the most vehicles, the largest first. */
export const topClients = (clients: readonly PartnerAccount[]) =>
  [...clients].sort((a, b) => b.cnt - a.cnt).slice(0, TOP);
