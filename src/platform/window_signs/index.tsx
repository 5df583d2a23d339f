import { useEffect, useState, type ReactNode } from 'react';
import { StatusBar } from 'react-native';

/**
 * Makes clock and battery above a window white. Android gives a window the signs of the application's own once, when it
 * opens. Those change first, a frame earlier.
 */
export function WindowSigns({ white = false, children }: { white?: boolean; children: ReactNode }) {
  const [areSet, setSet] = useState(!white);
  useEffect(() => {
    const timer = setTimeout(() => setSet(true), 0);
    return () => clearTimeout(timer);
  }, []);
  return (
    <>
      {white && <StatusBar barStyle="light-content" />}
      {areSet && children}
    </>
  );
}
