import { useRef } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, Loading, OldNotice, Screen, Text, UI_GLYPHS, useTones } from '@/kit';
import { Bubble } from '@/kit/conversation/bubble';
import { useBubbleInks } from '@/kit/conversation/bubble_inks';
import { MessageBar } from '@/kit/conversation/message_bar';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';

import type { ChatbotMessage } from '../api/assistant';
import { useAssistant } from './use_assistant';

const FAVOURITE = screenFav('Chatbot', { label: 'AI Assistant', glyph: 'chat', color: '#7c3aed' });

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
          <FavoriteButton fav={FAVOURITE} />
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
            <Message key={position} {...message} />
          ))}
          {isWaiting && <Waiting />}
        </ScrollView>
      )}
    </Screen>
  );
}

function Message({ role, content }: ChatbotMessage) {
  const isOwn = role === 'user';
  const { text } = useBubbleInks(isOwn);
  return (
    <View accessibilityLiveRegion={isOwn ? 'none' : 'polite'}>
      <Bubble mine={isOwn}>
        <Text selectable variant="large" color={text}>
          {content}
        </Text>
      </Bubble>
    </View>
  );
}

function Waiting() {
  const t = useT();
  const { tint } = useTones();
  return (
    <Bubble mine={false}>
      <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
    </Bubble>
  );
}

const styles = StyleSheet.create({ messages: { flexGrow: 1, paddingVertical: 8 } });
