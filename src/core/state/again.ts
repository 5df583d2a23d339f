const FIRST_WAIT = 2000;
const LONGEST_WAIT = 30_000;

/**
 * For what the device has refused to keep: it may have room again long before the next change comes, and the application
 * may be closed before that. Tell the function that this gives after each attempt whether it failed.
 */
export function again(attempt: () => void) {
  let wait = FIRST_WAIT;
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (hasFailed: boolean) => {
    clearTimeout(timer);
    if (hasFailed) timer = setTimeout(attempt, wait);
    wait = hasFailed ? Math.min(2 * wait, LONGEST_WAIT) : FIRST_WAIT;
  };
}
