import { useEffect, useEffectEvent } from 'react';

import { isOperator, mayAdminister } from '../session/rights';
import { useAuth, type SessionUser } from '../session/session_context';
import { billingListeners, type BillingTopic } from './changes';

/** Runs `refresh` once after any number of changes in a row to one of the topics. */
export function useBillingRefresh(topics: readonly BillingTopic[], refresh: () => void) {
  const latest = useEffectEvent(refresh);
  const words = topics.join('|');
  useEffect(() => {
    let pending: ReturnType<typeof setTimeout> | undefined;
    const listener = () => {
      pending ??= setTimeout(() => {
        pending = undefined;
        latest();
      }, 0);
    };
    const sets = words.split('|').map((topic) => {
      const set = billingListeners.get(topic) ?? new Set();
      billingListeners.set(topic, set);
      return set.add(listener);
    });
    return () => {
      clearTimeout(pending);
      sets.forEach((set) => set.delete(listener));
    };
  }, [words]);
}

export interface BillingAccess {
  isMainUser: boolean;
  isSubUser: boolean;
  isReadOnly: boolean;
  canWrite: boolean;
  /** May deal with payments that belong to no invoice yet. */
  canManageUnattributed: boolean;
  /** 0 when nobody is signed in. */
  ownAccountId: number;
}

export function useBillingAccess(): BillingAccess {
  return billingAccess(useAuth().user);
}

export function billingAccess(user: SessionUser | null): BillingAccess {
  const isMainUser = mayAdminister(user);
  const isReadOnly = user !== null && user.partner !== 1 && !isOperator(user);
  return {
    isMainUser,
    isSubUser: user !== null && user.subid > 0,
    isReadOnly,
    canWrite: isMainUser && !isReadOnly,
    canManageUnattributed: user !== null && !isReadOnly,
    ownAccountId: user?.accid ?? 0,
  };
}
