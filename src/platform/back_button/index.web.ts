import type { BackButton } from './types';

const presses: (() => boolean)[] = [];

export const backButton: BackButton = {
  subscribe(press) {
    presses.push(press);
    // Whoever comes after the user's first touch has missed it.
    if (navigator.userActivation?.hasBeenActive) putStep();
    return () => void presses.splice(presses.indexOf(press), 1);
  },
};

/**
 * The page has a step of its own in the browser's history. The back button takes that one, and it is put back while the
 * application still has somewhere to go back to; the browser counts a step only once the user has touched the page.
 */
const OWN_STEP = 'inside';

function putStep() {
  if (window.history.state !== OWN_STEP) window.history.pushState(OWN_STEP, '');
}

document.addEventListener('click', putStep, true);
document.addEventListener('keydown', putStep, true);
window.addEventListener('popstate', () => {
  if (closeDialog() || presses.findLast((press) => press())) putStep();
  else window.history.back();
});

/** The newest of the windows over the page closes with the escape key. */
function closeDialog() {
  if (!document.querySelector('[role="dialog"][aria-modal="true"]')) return false;
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  return true;
}
