import { useEffect, useState } from 'react';

import { wsManager } from '@/core/socket/socket';

import { createLog, type SocketLog } from './log';

/** All lines that come in while the page is open. */
export function useSocketLog(): SocketLog {
  const [log] = useState(createLog);
  useEffect(() => {
    log.add('sys', `Page debug ouverte. isConnected=${wsManager.isConnected}`);
    return wsManager.onRaw((_verb, _fields, line) => log.add('in', line));
  }, [log]);
  return log;
}

/** Sends a line as it is. What holds a secret stands in the log as `shown`. */
export function sendLine(log: SocketLog, line: string, shown = line) {
  if (!wsManager.isConnected) return log.add('err', `WS pas connecté, send ignoré: ${shown}`);
  try {
    wsManager.send(line);
    log.add('out', shown);
  } catch (error) {
    log.add('err', `Send failed: ${reasonOf(error)}`);
  }
}

/** The socket manager opens a new connection by itself. */
export function reconnect(log: SocketLog) {
  log.add('sys', 'Déconnexion manuelle');
  wsManager.renew();
  log.add('sys', 'Attente reconnexion auto (WebSocketConnector)');
}

export const reasonOf = (error: unknown) => (error instanceof Error && error.message) || 'inconnue';
