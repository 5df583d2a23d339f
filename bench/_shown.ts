import type { Page } from 'playwright-core';

/** When the page has drawn the text, on its own clock; begun before the text can be there. */
export const timeOf = (page: Page, text: string) =>
  page.evaluate(
    (wanted) =>
      new Promise<number>((done) => {
        new MutationObserver((_, observer) => {
          if (!document.body.textContent.includes(wanted)) return;
          observer.disconnect();
          requestAnimationFrame(() => setTimeout(() => done(performance.now())));
        }).observe(document.body, { subtree: true, childList: true, characterData: true });
      }),
    text,
  );
