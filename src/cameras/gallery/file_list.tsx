/*
 * Shows one listing either as rows or as lines of cards, and owns the two sheets that belong to a
 * single file. A row hands its entry to the place sheet and a card hands its entry to the menu,
 * while playing goes straight to the caller. The list key joins mode and page, so a change of
 * either mounts a new list.
 */
import { useState, type ReactElement } from 'react';

import { List } from '@/kit';

import type { ViewMode } from './counts_band';
import type { CameraFileEntry } from './entries';
import type { FileActions } from './file_actions';
import { CardMenu, FileCards, linesOf } from './file_cards';
import { FileRow } from './file_row';
import { PlaceSheet } from './viewers/place';

interface FileListProps {
  entries: readonly CameraFileEntry[];
  mode: ViewMode;
  /** When it changes, the list begins anew at its top. */
  page: string;
  empty: ReactElement;
  refreshing: boolean;
  onRefresh: () => void;
  actions: FileActions;
  /** The paths of the files that are being worked on. */
  busy: readonly string[];
  onPlay: (entry: CameraFileEntry) => void;
}

/** The files as rows or as cards, and the sheets that open from them. */
export function FileList({ entries, mode, page, actions, busy, onPlay, ...list }: FileListProps) {
  // The entry itself is kept, not its path, so a reload that replaces the entries does not close
  // an open sheet.
  const [placed, setPlaced] = useState<CameraFileEntry>();
  const [asked, setAsked] = useState<CameraFileEntry>();
  // Rows are keyed by path, but lines of cards by position: when a file goes, those after it move
  // up and the lines are cut anew, so no line has a lasting name.
  return (
    <>
      {mode === 'list' ? (
        <List
          key={mode + page}
          {...list}
          heavy
          data={entries}
          keyOf={(entry) => entry.path}
          renderItem={(entry) => (
            <FileRow
              entry={entry}
              busy={busy.includes(entry.path)}
              actions={actions}
              onPlay={onPlay}
              onPlace={setPlaced}
            />
          )}
        />
      ) : (
        <List
          key={mode + page}
          {...list}
          heavy
          first={3}
          data={linesOf(entries)}
          keyOf={(_, position) => position}
          renderItem={(line) => (
            <FileCards entries={line} busy={busy} actions={actions} onPlay={onPlay} onMenu={setAsked} />
          )}
        />
      )}
      <PlaceSheet entry={placed} onClose={() => setPlaced(undefined)} />
      <CardMenu entry={asked} actions={actions} onClose={() => setAsked(undefined)} />
    </>
  );
}
