import { useEffect, useImperativeHandle } from 'react';
import { View } from 'react-native';

import type { EmbeddedPageName, EmbeddedPageProps } from './types';

interface FakePage {
  /** What the page would post: a record, or a text as it is. */
  post(message: unknown): void;
  fail(description: string): void;
  /** Every script that the application ran in it, newest last. */
  scripts: string[];
}

/** The pages that are drawn now. */
export const pages: Partial<Record<EmbeddedPageName, FakePage>> = {};

export function EmbeddedPage({ ref, page, onMessage, onError, ...props }: EmbeddedPageProps) {
  useImperativeHandle(ref, () => ({ run: (script) => void pages[page]?.scripts.push(script) }));
  useEffect(() => {
    pages[page] = { post: () => {}, fail: () => {}, scripts: [] };
    return () => void delete pages[page];
  }, [page]);
  useEffect(() => {
    Object.assign(pages[page] ?? {}, {
      post: (message: unknown) => onMessage?.(typeof message === 'string' ? message : JSON.stringify(message)),
      fail: (description: string) => onError?.(description),
    });
  });
  return <View {...props} />;
}
