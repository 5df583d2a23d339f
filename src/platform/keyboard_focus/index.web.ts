import type { HoldFocus } from './types';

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
