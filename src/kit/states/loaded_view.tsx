import type { ReactElement, ReactNode } from 'react';

import { useT } from '@/core/i18n';
import { failureInWords } from '@/core/server/failure_texts';
import type { Loaded } from '@/core/state/load';

import { OldNotice } from './old_notice';
import { Empty, Failed, Loading } from './states';

export interface LoadedViewProps<T> {
  of: Pick<Loaded<T>, 'data' | 'loading' | 'failed' | 'reload'>;
  /** In place of an empty list, or of null. */
  empty?: ReactElement;
  /** What the page says when nothing could be read; shown as given. */
  failure?: string;
  /** Says below that what went wrong, such as a right that is missing. */
  withReason?: boolean;
  children?: (data: NonNullable<T>) => ReactNode;
}

/** What `useLoad` gave: a spinner, a failure that can be tried again, nothing, or the content, marked when it is old. */
export function LoadedView<T>({ of, empty = <Empty />, failure, withReason, children }: LoadedViewProps<T>) {
  const t = useT();
  const { data, loading, failed, reload } = of;
  const isNothing = data === undefined || data === null || (Array.isArray(data) && !data.length);
  // Nothing is asked for yet while a key waits for something else.
  if (isNothing && (loading || (data === undefined && !failed))) return <Loading />;
  // That there was nothing earlier does not say that there is nothing now.
  if (isNothing && failed) {
    const reason = withReason ? t(failureInWords(failed, { refused: 'Server returned an error.' })) : undefined;
    return <Failed text={failure} reason={reason} failed={failed} onRetry={reload} />;
  }
  if (isNothing) return empty;
  return (
    <>
      {failed && !loading ? <OldNotice failed={failed} onRetry={reload} /> : null}
      {children?.(data)}
    </>
  );
}
