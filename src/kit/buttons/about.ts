import { createContext, use } from 'react';

/** What the buttons inside are for, where a page has many of one title. Only a screen reader is told. */
export const About = createContext('');

export function useNameOf(title: string) {
  const about = use(About);
  return about ? `${title}: ${about}` : title;
}
