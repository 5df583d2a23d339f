import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { networkStatus } from '@/core/server/network_status';
import { serverLanguageTold } from '@/core/server/server_menu';
import { useKeyName, whileCurrent } from '@/core/state/current';
import { getHomeFeed, type HomeFeed } from '@/core/taxi/taxi_api';
import { appState } from '@/platform/app_state';

/**
 * The signed-in user's feed, asked for whenever the screen is looked at again. A failed request keeps the last one;
 * another account or sub-user begins without any.
 */
export function useHomeFeed() {
  const owner = useKeyName('home feed');
  const isFocused = useIsFocused();
  const [held, setHeld] = useState<{ owner: string | null; feed: HomeFeed }>();
  const [refreshing, setRefreshing] = useState(false);

  const ask = () => {
    const isCurrent = whileCurrent();
    return serverLanguageTold()
      .then(getHomeFeed)
      .then((feed) => {
        if (feed && isCurrent()) setHeld({ owner, feed });
      });
  };
  const askAgain = useEffectEvent(ask);

  useEffect(() => {
    if (!isFocused) return;
    void askAgain();
    // The application is left open on this page for days: what it says of a ride must not be yesterday's.
    const stopResuming = appState.subscribe((state) => state === 'active' && void askAgain());
    const stopReconnecting = networkStatus.subscribe((isConnected) => isConnected && void askAgain());
    return () => {
      stopResuming();
      stopReconnecting();
    };
  }, [isFocused, owner]);

  const refresh = async () => {
    setRefreshing(true);
    await ask();
    setRefreshing(false);
  };

  return { feed: held?.owner === owner ? held.feed : undefined, refreshing, refresh };
}
