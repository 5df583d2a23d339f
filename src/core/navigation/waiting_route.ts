type Navigator = (name: string, params?: Record<string, unknown>) => void;

let navigator: Navigator | undefined;
let waiting: Parameters<Navigator> | undefined;

/**
 * Opens a screen from code below the shell, such as a pressed notification. Before the signed-in screens stand the last
 * request waits, so that a press that started the application, or came at the login screen, still leads somewhere.
 * The parameters are read as a stranger's link is: only ids and periods arrive.
 */
export function openRoute(name: string, params?: Record<string, unknown>) {
  if (navigator) navigator(name, params);
  else waiting = [name, params];
}

/**
 * The shell registers its navigator here each time the signed-in screens have come up and can be navigated, and takes it
 * back with undefined when they go.
 */
export function setNavigator(navigate: Navigator | undefined) {
  navigator = navigate;
  if (!navigate || !waiting) return;
  const request = waiting;
  waiting = undefined;
  navigate(...request);
}
