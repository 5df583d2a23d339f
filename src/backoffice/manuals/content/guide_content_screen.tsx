/*
 * Loads one entry of a manual by its level and id and shows its text in a web view, or hands the
 * whole screen to the editor. What the route brings along serves as a fallback for the place of
 * the entry, because a save needs to know what holds it. The loaded entry is the one copy both
 * modes work from: a save changes it in memory, and closing the editor loads it again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayRunPlatform } from '@/core/session/rights';
import { useLoad } from '@/core/state/load';
import { useTheme } from '@/core/theme/theme';
import { Empty, IconButton, LoadedView, Screen, Text, UI_GLYPHS, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { WebView } from '@/platform/web_view';

import { getGuideNode, type GuideNode } from '../../api/guides';
import { LEVEL_STYLE } from '../look';
import { ContentEditor } from './content_editor';
import { wrapGuideHtml } from './guide_page';

/** One entry of a manual, to be read, and written by those who may. */
export function GuideContentScreen({ route }: ScreenProps<'GuideContent'>) {
  // A link may leave out the holders. Both then count as 0, which stands for an unknown place.
  const { level, id, guideid, title, chapterid = 0, titleid = 0 } = route.params;
  const t = useT();
  const mayWrite = useMayRunPlatform();
  const [editing, setEditing] = useState(false);
  // Another text would begin at its top again below the reader.
  const loaded = useLoad(`${level} ${id}`, () => getGuideNode(level, id), { once: Boolean });

  // All hooks have to stay above this early return, since React needs the same hooks in the same
  // order at each render. Below it the entry is known to be there.
  if (!loaded.data) {
    return (
      <Screen title={title || t('Manual¦handbook')}>
        <LoadedView
          of={loaded}
          withReason
          empty={<Empty title={t('Entry not found')} subtitle={t('It may have been deleted.')} />}
        />
      </Screen>
    );
  }
  // What the server says about the place wins, and a 0 from it gives way to the route. With
  // chapterid 0 in the record and 4 in the route, the node gets 4.
  const node = {
    ...loaded.data,
    chapterid: loaded.data.chapterid || chapterid,
    titleid: loaded.data.titleid || titleid,
  };
  // The editor replaces the reading page instead of covering it, so the web view is gone while
  // somebody writes.
  if (editing) {
    return (
      <ContentEditor
        guideid={guideid}
        node={node}
        onSaved={(content) => loaded.change((last) => last && { ...last, content })}
        onClose={() => {
          // The saved text is already in the loaded entry by way of onSaved, so the reader sees it
          // at once. The quiet reload then fetches whatever else has changed on the server.
          setEditing(false);
          loaded.reloadQuietly();
        }}
      />
    );
  }
  // The pencil needs the right to write as well as a known place: a title must have its chapter, a
  // subtitle its chapter and its title.
  return (
    <Screen
      title={node.title}
      subtitle={t(LEVEL_STYLE[level].label)}
      actions={
        mayWrite && isPlaced(node) ? (
          <IconButton glyph={UI_GLYPHS.edit} label="Edit" onPress={() => setEditing(true)} />
        ) : undefined
      }
      scroll={false}
    >
      <Content node={node} mayWrite={mayWrite} />
    </Screen>
  );
}

/** A save says where the entry stands. One that a link has opened may not know it, and would be torn from its place. */
const isPlaced = ({ level, chapterid, titleid }: GuideNode) =>
  level === 'chapter' || (chapterid > 0 && (level === 'title' || titleid > 0));

/**
 * Text made of nothing but white space counts as not written: ' ' trims to '' and brings up the
 * empty state in place of a blank web view. Only the hint below it depends on mayWrite.
 */
function Content({ node, mayWrite }: { node: GuideNode; mayWrite: boolean }) {
  const t = useT();
  const { isDark } = useTheme();
  const { colors } = useTones();
  const bottom = useBottomInset();
  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      {node.descript ? (
        <View style={[styles.about, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
          <Text variant="small" tone="quiet">
            {node.descript}
          </Text>
        </View>
      ) : null}
      {node.content.trim() ? (
        <WebView
          html={wrapGuideHtml(node.content, isDark)}
          accessibilityLabel={node.title}
          lifeless
          zoomable
          style={styles.page}
        />
      ) : (
        <Empty
          glyph={LEVEL_STYLE.title.glyph}
          title={t('No content yet')}
          subtitle={t(mayWrite ? 'Tap the pencil to write this entry.' : 'This entry has not been written yet.')}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  about: { paddingHorizontal: 16, paddingVertical: 10, borderBottomWidth: StyleSheet.hairlineWidth },
});
