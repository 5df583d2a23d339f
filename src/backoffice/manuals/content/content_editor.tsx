import { useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { SaveBar, Screen, TEXT_SIZES, useAskBeforeLeaving, useTones } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { rewriteGuideNode, type GuideNode } from '../../api/guides';
import { LEVEL_STYLE } from '../look';

interface ContentEditorProps {
  guideid: number;
  node: GuideNode;
  onSaved: (content: string) => void;
  onClose: () => void;
}

/** The source of an entry's text. The way back leads to the text as it is read. */
export function ContentEditor({ guideid, node, onSaved, onClose }: ContentEditorProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const { write, busy } = useWrite();
  const [content, setContent] = useState(node.content);
  const seen = useRef(new Set([node.content]));
  const askFirst = useAskBeforeLeaving(content !== node.content, node.title, busy);

  const save = () =>
    write(() => rewriteGuideNode(guideid, { ...node, content }, seen.current), {
      about: node.title,
      title: t('Manuals'),
      refused: 'Failed',
      done: () => onSaved(content),
      back: onClose,
    });

  return (
    <Screen
      held={busy}
      title={node.title}
      subtitle={t(LEVEL_STYLE[node.level].label)}
      onBack={() => askFirst(onClose)}
      scroll={false}
      footer={<SaveBar onPress={save} saving={busy} />}
    >
      <Notice>{t('HTML source — same format as the desktop editor.')}</Notice>
      <TextInput
        accessibilityLabel={t('Content')}
        value={content}
        onChangeText={setContent}
        multiline
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        placeholder="<p>…</p>"
        placeholderTextColor={quiet}
        style={[styles.source, { color: colors.text }]}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  source: {
    flex: 1,
    padding: 12,
    fontFamily: 'monospace',
    fontSize: TEXT_SIZES.caption,
    textAlignVertical: 'top',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
