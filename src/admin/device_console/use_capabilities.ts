import { useEffect, useState } from 'react';

import { adminSocket } from '../socket/admin_socket';
import { capabilityLine, parseCaps, type DeviceCaps } from './capabilities';

/** Asks what the server can have the tracker do, whenever the link is there. Undefined while that isn't known. */
export function useCapabilities(vindex: number, isLinked: boolean, output: readonly string[]) {
  useEffect(() => {
    if (isLinked) adminSocket.ucmCapabilities(vindex);
  }, [isLinked, vindex]);

  // The answer outlives the console's text, which anybody may clear, and a later one that can't be read.
  const [known, setKnown] = useState<{ line?: string; capabilities?: DeviceCaps }>({});
  const line = capabilityLine(output, vindex);
  if (line !== undefined && line !== known.line) {
    setKnown({ line, capabilities: parseCaps(line) ?? known.capabilities });
  }
  return isLinked ? known.capabilities : undefined;
}
