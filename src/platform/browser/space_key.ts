/**
 * In a browser the space bar presses whatever has the focus. The library behind the controls knows that of buttons alone;
 * only the browser's leaves import this.
 */
const PRESSED_TOO = new Set(['switch', 'checkbox', 'radio', 'tab']);

document.addEventListener('keydown', (event) => {
  const { key, repeat, target } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || target instanceof HTMLInputElement) return;
  if (!PRESSED_TOO.has(target.getAttribute('role') ?? '')) return;
  // The page would scroll.
  event.preventDefault();
  if (!repeat) target.click();
});
