import { isWindowOpen, onWindowChange } from '../dialogs/open_windows';
import { msSince } from '../time/since';
import { navigationRef } from './navigation';

type Navigator = (name: string, params?: Record<string, unknown>) => void;

let navigator: Navigator | undefined;
let waiting: Parameters<Navigator> | undefined;
let askedAt = 0;

/** What was pressed in a window comes right after that has closed, and first. */
const ANSWERED_AFTER = 400;
/** Who has been busy with a form for longer has forgotten the press. */
const FORGOTTEN_AFTER = 60_000;

/**
 * Opens a screen from code below the shell, such as a pressed notification. Before the signed-in screens stand the last
 * request waits, so that a press that started the application, or came at the login screen, still leads somewhere. It also
 * waits until an open window has closed: a form or a question whose own screen is no longer in front writes nothing.
 * The parameters are read as a stranger's link is: only ids and periods arrive.
 */
export function openRoute(name: string, params?: Record<string, unknown>) {
  waiting = [name, params];
  askedAt = Date.now();
  goOn();
}

/**
 * The shell registers its navigator here each time the signed-in screens have come up and can be navigated, and takes it
 * back with undefined when they go. What waited for a window then is not for whoever signs in next.
 */
export function setNavigator(navigate: Navigator | undefined) {
  navigator = navigate;
  if (!navigate) waiting = undefined;
  goOn();
}

function goOn() {
  if (!navigator || !waiting || (isWindowOpen() && !isInFront(waiting))) return;
  const request = waiting;
  waiting = undefined;
  navigator(...request);
}

const isInFront = ([name, params]: Parameters<Navigator>) =>
  navigationRef.isReady() && navigationRef.getCurrentRoute()?.name === (params?.screen ?? name);

onWindowChange(() =>
  setTimeout(() => {
    if (navigator && msSince(askedAt) > FORGOTTEN_AFTER) waiting = undefined;
    goOn();
  }, ANSWERED_AFTER),
);
