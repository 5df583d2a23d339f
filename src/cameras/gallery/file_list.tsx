import { useState, type ReactElement } from 'react';

import { List } from '@/kit';

import type { ViewMode } from './counts_band';
import type { CameraFileEntry } from './entries';
import { useFileActions } from './file_actions';
import { CardMenu, FileCards, linesOf } from './file_cards';
import { FileRow } from './file_row';
import { ImageViewer } from './viewers/image_viewer';
import { PlaceSheet } from './viewers/place';
import { VideoViewer } from './viewers/video_viewer';

interface FileListProps {
  entries: readonly CameraFileEntry[];
  mode: ViewMode;
  /** When it changes, the list begins anew at its top. */
  page: string;
  empty: ReactElement;
  refreshing: boolean;
  onRefresh: () => void;
  onDeleted: (path: string) => void;
}

/** The files as rows or as cards, and all that opens from them. */
export function FileList({ entries, mode, page, onDeleted, ...list }: FileListProps) {
  const { actions, busy } = useFileActions(onDeleted);
  const [viewed, setViewed] = useState<CameraFileEntry>();
  const [placed, setPlaced] = useState<CameraFileEntry>();
  const [asked, setAsked] = useState<CameraFileEntry>();
  const Viewer = viewed?.type === 'image' ? ImageViewer : VideoViewer;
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
              onPlay={setViewed}
              onPlace={setPlaced}
            />
          )}
        />
      ) : (
        <List
          key={mode + page}
          {...list}
          heavy
          data={linesOf(entries)}
          keyOf={(_, position) => position}
          renderItem={(line) => (
            <FileCards entries={line} busy={busy} actions={actions} onPlay={setViewed} onMenu={setAsked} />
          )}
        />
      )}
      {viewed && (
        <Viewer
          key={viewed.path}
          entry={viewed}
          busy={busy.includes(viewed.path)}
          actions={actions}
          onClose={() => setViewed(undefined)}
        />
      )}
      <PlaceSheet entry={placed} onClose={() => setPlaced(undefined)} />
      <CardMenu entry={asked} actions={actions} onClose={() => setAsked(undefined)} />
    </>
  );
}
