import { use } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { hasSessionEnded, LOG_IN_AGAIN } from '@/core/server/replies';
import { Icon, type Glyph } from '@/core/theme/icon';

import { Button } from '../buttons/button';
import { Look } from '../look/area_look';
import { EMPTY_TRAY, UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface EmptyStateProps {
  /** Default: the area's. */
  glyph?: Glyph;
  title: string;
  subtitle?: string;
  accent?: string;
}

export function EmptyState({ glyph, title, subtitle, accent }: EmptyStateProps) {
  const look = use(Look);
  const { tint } = useTones(accent);
  return (
    <View style={styles.state}>
      <View style={[styles.circle, { borderColor: `${tint}33` }]}>
        <Icon glyph={glyph ?? look?.glyph ?? EMPTY_TRAY} size={38} color={`${tint}aa`} />
      </View>
      <Text variant="large" weight="heavy" style={styles.title}>
        {title}
      </Text>
      {subtitle ? (
        <Text variant="caption" tone="quiet" style={styles.subtitle}>
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}

interface EmptyProps extends Partial<EmptyStateProps> {
  action?: string;
  onAction?: () => void;
  /** What was searched for: then there may be something all the same, and the page only says that nothing was found. */
  searched?: string | boolean;
}

/** A page without anything to show, and what can be done about it. */
export function Empty({ title, action, onAction, searched, ...state }: EmptyProps) {
  const t = useT();
  if (searched) return <Empty glyph={UI_GLYPHS.search} />;
  return (
    <View style={styles.page}>
      <EmptyState title={title ?? t('No records')} {...state} />
      {action ? <Button title={action} onPress={onAction} accent={state.accent} /> : null}
    </View>
  );
}

/** A page whose content is on its way. */
export function Loading({ text, accent }: { text?: string; accent?: string }) {
  const t = useT();
  const { tint } = useTones(accent);
  return (
    <View accessible accessibilityRole="progressbar" accessibilityLabel={text ?? t('Loading')} style={styles.page}>
      <ActivityIndicator aria-hidden size="large" color={tint} />
      {text ? (
        <Text variant="caption" tone="quiet" style={styles.subtitle}>
          {text}
        </Text>
      ) : null}
    </View>
  );
}

interface FailedProps {
  text?: string;
  reason?: string;
  /** Why: once the session has ended, that is said instead, and nothing is tried again. */
  failed?: unknown;
  /** Of the button. */
  retry?: 'Retry' | 'Reload';
  onRetry?: () => void;
}

/** A page whose content could not be had. */
export function Failed({ text, reason, failed, retry = 'Retry', onRetry }: FailedProps) {
  const t = useT();
  const { error } = useTones();
  if (hasSessionEnded(failed)) return <Failed text={t(LOG_IN_AGAIN)} />;
  return (
    <View accessibilityLiveRegion="polite" style={styles.page}>
      <EmptyState glyph={UI_GLYPHS.warning} accent={error} title={text || t('Loading failed')} subtitle={reason} />
      {onRetry && <Button title={t(retry)} onPress={onRetry} variant="secondary" />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
  state: { alignItems: 'center', gap: 6 },
  circle: {
    width: 88,
    height: 88,
    borderRadius: 44,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 8,
  },
  title: { textAlign: 'center' },
  subtitle: { lineHeight: 17, textAlign: 'center' },
});
