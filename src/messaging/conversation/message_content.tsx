/*
 * Draws the inside of a bubble: text with links that can be pressed, or the file that parseMedia
 * finds in the message's text. A file shows a spinner while it uploads, then a voice player, a
 * picture, or a row with icon and name for the rest. Colours come from the bubble's inks.
 */
import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { InnerText, Text } from '@/kit';
import type { BubbleInks } from '@/kit/conversation/bubble_inks';
import { device } from '@/platform/device';

import { mediaUrl, parseMedia, type MediaKind, type ParsedMedia } from '../chat/media_token';
import type { ChatMessage } from '../chat/records';
import { VoiceBubble } from './voice_bubble';

interface ContentProps {
  message: ChatMessage;
  inks: BubbleInks;
  /** A link takes the touch from the bubble around it. */
  onLongPress: () => void;
}

/** The text of a message, or the file that it carries. */
export function MessageContent({ message, inks, onLongPress }: ContentProps) {
  const media = parseMedia(message.message);
  if (!media) return <LinkText text={message.message} inks={inks} onLongPress={onLongPress} />;
  return <Media {...media} inks={inks} mine={message.fromMe} />;
}

function Media({ type, url, name, uploading, inks, mine }: ParsedMedia & { inks: BubbleInks; mine: boolean }) {
  const t = useT();
  // A failed picture stays marked as long as this component is mounted. The hook stands above the
  // early returns so that it runs on each render.
  const [hasFailed, setFailed] = useState(false);
  if (uploading) {
    return (
      <View style={styles.uploading}>
        <ActivityIndicator aria-label={t('Uploading…')} size="large" color={inks.accent} />
      </View>
    );
  }
  // Without an address neither player nor picture is drawn, and the row with the name is what
  // remains.
  const address = mediaUrl(url);
  if (address && type === 'audio') return <VoiceBubble url={address} mine={mine} />;
  // After a loading error this check fails, and the picture falls through to its icon and name
  // instead of leaving an empty box.
  if (address && type === 'image' && !hasFailed) {
    return (
      <Image
        accessibilityLabel={name}
        source={{ uri: address }}
        resizeMode="cover"
        resizeMethod="resize"
        onError={() => setFailed(true)}
        style={[styles.picture, { backgroundColor: inks.quote }]}
      />
    );
  }
  return (
    <View style={styles.file}>
      <Icon glyph={GLYPHS[type]} size={22} color={inks.accent} />
      <Text numberOfLines={1} weight="medium" color={inks.text} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

/** Of what only shows its name. */
const GLYPHS: Record<MediaKind, Glyph> = { image: 'image2', video: 'video', audio: 'music1', document: 'file2' };

/**
 * The brackets make split keep the addresses in its result; without them they would be lost from
 * the text. A second capturing group would upset the odd and even places on which LinkText relies.
 */
const ADDRESS = /(https?:\/\/\S+)/i;

/**
 * Splitting 'see ADDRESS now' gives three pieces with the address at position 1. A text that
 * begins with an address gets an empty piece before it, so addresses still stand at odd positions.
 */
function LinkText({ text, inks, onLongPress }: { text: string; inks: BubbleInks; onLongPress: () => void }) {
  return (
    <Text variant="large" color={inks.text}>
      {text
        .split(ADDRESS)
        .map((piece, position) =>
          position % 2 ? <Link key={position} address={piece} color={inks.link} onLongPress={onLongPress} /> : piece,
        )}
    </Text>
  );
}

function Link({ address, color, onLongPress }: { address: string; color: string; onLongPress: () => void }) {
  // A failed opening is dropped without a message; the catch keeps it from becoming an unhandled
  // rejection.
  const open = () => void device.openAddress(address).catch(() => {});
  // A browser's keyboard reaches buttons by itself, but not words within a text.
  const reached: object = { tabIndex: 0, onKeyDown: ({ key }: KeyboardEvent) => key === 'Enter' && open() };
  // reached is typed as a plain object, so the browser's props can be spread here without
  // InnerText having to declare them.
  return (
    <InnerText
      {...reached}
      accessibilityRole="link"
      color={color}
      onPress={open}
      onLongPress={onLongPress}
      style={styles.link}
    >
      {address}
    </InnerText>
  );
}

/**
 * The picture has a fixed size, so the rows around it do not move when it has loaded.
 */
const styles = StyleSheet.create({
  uploading: { width: 200, height: 120, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 200, height: 200, borderRadius: 10 },
  file: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 },
  name: { flexShrink: 1 },
  link: { textDecorationLine: 'underline' },
});
