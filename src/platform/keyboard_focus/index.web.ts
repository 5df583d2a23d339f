import type { HoldFocus, ReturnFocus } from './types';

export const holdFocus: HoldFocus = (view, onEscape) => {
  const opener = document.activeElement;
  const escape = ({ key }: KeyboardEvent) => {
    // A window above it has the key to itself.
    if (key === 'Escape' && !document.querySelector('[aria-modal="true"]')) onEscape();
  };
  if (view instanceof HTMLElement) {
    view.tabIndex = -1;
    view.style.outline = 'none';
    view.focus();
  }
  // Ahead of that window, which is gone once it has heard the key.
  document.addEventListener('keyup', escape, true);
  return () => {
    document.removeEventListener('keyup', escape, true);
    if (opener instanceof HTMLElement) opener.focus({ preventScroll: true });
  };
};

const isShown = (control: HTMLElement) => control.checkVisibility?.({ visibilityProperty: true }) ?? false;

/** On each page that was left: what a key or a screen reader pressed there last. */
let pressed: HTMLElement[] = [];
document.addEventListener(
  'click',
  ({ detail }) => {
    const control = document.activeElement;
    pressed = pressed.filter((one) => one.isConnected && !isShown(one));
    // Clicks of a mouse or a finger are counted; who uses those looks for no focus.
    if (detail === 0 && control instanceof HTMLElement) pressed.push(control);
  },
  true,
);

export const returnFocus: ReturnFocus = () => {
  if (document.activeElement === document.body) pressed.findLast(isShown)?.focus();
};
