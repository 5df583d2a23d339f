import { useEffect } from 'react';

import { levels } from './toast';

let pages = 0;

/** Says that the window which opens here shows a page of its own, or a call: nothing in it needs the page below. */
export function usePageWindow() {
  useEffect(() => {
    pages += 1;
    return () => void (pages -= 1);
  }, []);
}

/** Something stands open that belongs to the page below: a form, a choice, a question. */
export const isWindowOpen = () => levels.get().length > pages;
export const onWindowChange = levels.subscribe;
