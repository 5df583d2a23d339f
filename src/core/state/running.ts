import { useRef, useState } from 'react';

/**
 * What was started and has not ended. Starting the same again does nothing, even with two presses so close together that
 * the button could not be disabled between them; with `alone`, nothing else can be started either.
 */
export function useRunning<Key>(alone = false) {
  const [running, setRunning] = useState<readonly Key[]>([]);
  const started = useRef<readonly Key[]>([]);
  const change = (keys: readonly Key[]) => {
    started.current = keys;
    setRunning(keys);
  };
  return {
    running,
    async run(key: Key, work: () => Promise<void>) {
      if (alone ? started.current.length : started.current.includes(key)) return;
      change([...started.current, key]);
      await work().finally(() => change(started.current.filter((other) => other !== key)));
    },
  };
}
