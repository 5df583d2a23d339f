import { useRef } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, Loading, OldNotice, Screen, Text, UI_GLYPHS, useTones } from '@/kit';
import { MessageBar } from '@/kit/conversation/message_bar';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';

import type { ChatbotMessage } from '../api/assistant';
import { useAssistant } from './use_assistant';

/** A conversation with the platform's assistant. */
export function ChatbotScreen() {
  const t = useT();
  const { history, messages, isLive, isWaiting, typed, setTyped, ask, clear } = useAssistant();
  const page = useRef<ScrollView>(null);
  const showNewest = () => page.current?.scrollToEnd({ animated: isLive });
  return (
    <Screen
      title={`🤖 ${t('Torvane Assistant')}`}
      subtitle={t('24/7 AI support')}
      align="start"
      actions={
        <>
          <FavoriteButton fav={screenFav('Chatbot', { label: t('AI Assistant'), glyph: 'chat', color: '#7c3aed' })} />
          <IconButton glyph={UI_GLYPHS.del} label="Clear conversation" onPress={clear} disabled={!clear} />
        </>
      }
      bar={history.failed && !history.loading && <OldNotice failed={history.failed} onRetry={history.reload} />}
      footer={
        <MessageBar
          placeholder={t('Ask a question…')}
          value={typed}
          onChange={setTyped}
          onSend={ask}
          locked={isWaiting}
          returnSends
          maxLength={2000}
        />
      }
      scroll={false}
    >
      {history.loading && !messages.length ? (
        <Loading />
      ) : (
        <ScrollView
          ref={page}
          onContentSizeChange={showNewest}
          // The keyboard has come or gone.
          onLayout={showNewest}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.messages}
        >
          {messages.map((message, position) => (
            <Bubble key={position} message={message} />
          ))}
          {isWaiting && <Waiting />}
        </ScrollView>
      )}
    </Screen>
  );
}

function Bubble({ message: { role, content } }: { message: ChatbotMessage }) {
  const { colors, fill } = useTones();
  const isOwn = role === 'user';
  const look = isOwn
    ? [styles.own, { backgroundColor: fill, borderColor: fill }]
    : { backgroundColor: colors.surface, borderColor: colors.divider };
  return (
    <View accessibilityLiveRegion={isOwn ? 'none' : 'polite'} style={[styles.bubble, look]}>
      <Text selectable variant="large" tone={isOwn ? 'white' : undefined}>
        {content}
      </Text>
    </View>
  );
}

function Waiting() {
  const t = useT();
  const { colors, tint } = useTones();
  return (
    <View style={[styles.bubble, { backgroundColor: colors.surface, borderColor: colors.divider }]}>
      <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
    </View>
  );
}

const styles = StyleSheet.create({
  messages: { flexGrow: 1, padding: 12, gap: 8 },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '85%',
    borderWidth: 1,
    borderRadius: 16,
    borderBottomLeftRadius: 4,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  own: { alignSelf: 'flex-end', borderBottomLeftRadius: 16, borderBottomRightRadius: 4 },
});
