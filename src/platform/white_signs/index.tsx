import { useEffect, useState, type ReactNode } from 'react';
import { StatusBar } from 'react-native';

/**
 * For a black window: clock and battery above it are white. Android gives a window the signs of the application's own
 * once, when it opens. Those change first, a frame earlier.
 */
export function UnderWhiteSigns({ children }: { children: ReactNode }) {
  const [areWhite, setWhite] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWhite(true), 0);
    return () => clearTimeout(timer);
  }, []);
  return (
    <>
      <StatusBar barStyle="light-content" />
      {areWhite && children}
    </>
  );
}
