/** What opens over a patrol. */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Answers, FormField, PickerSheet, Sheet, useTones } from '@/kit';

import type { Checkpoint } from '../api/records';
import { DEMO_CODES } from '../demonstration/data';
import { PV_DANGER, PV_GLYPHS, PV_OK } from '../kit';
import { BigButton } from '../shared/big_button';
import type { Scan } from './recording';
import type { AskedScan } from './scans';

/**
 * Cancelling doesn't hide the sheet directly: it cancels the reading, and visible turns false once
 * that has settled.
 */
export function NfcSheet({ visible, onCancel }: { visible: boolean; onCancel: () => void }) {
  const t = useT();
  const { tint } = useTones();
  return (
    <Sheet firm visible={visible} onClose={onCancel} title={t('Hold the phone against the tag')}>
      <View style={styles.tag}>
        <Icon glyph={PV_GLYPHS.nfc} size={64} color={tint} />
        <ActivityIndicator aria-hidden size="large" color={tint} />
      </View>
      <BigButton outline label={t('Cancel')} onPress={onCancel} />
    </Sheet>
  );
}

interface TaskSheetProps {
  /**
   * Its presence alone opens the sheet; undefined closes it.
   */
  asked?: AskedScan;
  /** Without an answer the scan is dropped. */
  onAnswer: (answer?: string) => void;
}

/** The checkpoint's question, which is answered before the scan is recorded. */
export function TaskSheet({ asked, onAnswer }: TaskSheetProps) {
  const t = useT();
  const [comment, setComment] = useState('');
  // Clears the comment during render once the question is gone, so it can't slip into the next
  // checkpoint's answer. Testing comment as well keeps this from setting state over and over.
  if (!asked && comment) setComment('');
  // Yes with the comment "door locked" becomes "Yes — door locked" in English. A comment of blanks
  // is trimmed to nothing and filtered out, leaving just "Yes". The word is stored as translated,
  // in the guard's language.
  const answer = (word: TextKey) => onAnswer([t(word), comment.trim()].filter(Boolean).join(' — '));
  return (
    <Sheet
      firm
      visible={!!asked}
      onClose={() => onAnswer()}
      title={asked?.checkpoint.task ?? ''}
      subtitle={asked?.checkpoint.name}
    >
      <View style={styles.answers}>
        <BigButton shares color={PV_OK} label={t('Yes')} onPress={() => answer('Yes')} />
        <BigButton shares color={PV_DANGER} label={t('No')} onPress={() => answer('No')} />
      </View>
      <FormField
        value={comment}
        onChange={setComment}
        placeholder={t('Comment (optional)')}
        autoCapitalize="sentences"
      />
    </Sheet>
  );
}

interface AbandonSheetProps {
  visible: boolean;
  onAbandon: (reason: string) => void;
  onClose: () => void;
}

/**
 * Counted in characters after trimming: " ab " has 2, so the button stays disabled.
 */
const SHORTEST_REASON = 3;

export function AbandonSheet({ visible, onAbandon, onClose }: AbandonSheetProps) {
  const t = useT();
  const [reason, setReason] = useState('');
  // The sheet stays mounted while hidden, so the text has to be emptied here or it would stand
  // there at the next opening.
  if (!visible && reason) setReason('');
  // The same trimmed text is measured and handed on, so a reason that passes the check can't be
  // shorter when it arrives.
  const given = reason.trim();
  const answers = (
    <Answers
      title={t('Abandon')}
      variant="danger"
      disabled={given.length < SHORTEST_REASON}
      onPress={() => onAbandon(given)}
      onCancel={onClose}
    />
  );
  return (
    <Sheet firm visible={visible} onClose={onClose} title={t('Why are you abandoning the patrol?')} footer={answers}>
      <FormField
        multiline
        autoFocus
        value={reason}
        onChange={setReason}
        placeholder={t('Reason (required)')}
        autoCapitalize="sentences"
      />
    </Sheet>
  );
}

interface SimulationSheetProps {
  visible: boolean;
  checkpoints: readonly Checkpoint[];
  /**
   * Receives the chosen option's value, which is already a whole scan, and so takes the same way
   * as a real one, task question included.
   */
  onScan: (scan: Scan) => void;
  onClose: () => void;
}

/** Scans a made-up checkpoint, which has no tag and no label anywhere. */
export function SimulationSheet({ checkpoints, onScan, ...sheet }: SimulationSheetProps) {
  const t = useT();
  // A checkpoint with an entry in DEMO_CODES uses its method and code; others become a GPS scan
  // with their own id. The spot is the checkpoint's own position. It is compared with null because
  // a coordinate of 0 is valid, and left out when either coordinate is missing.
  const options = checkpoints.map(({ id, position, name, kind, lat, lng }) => ({
    value: {
      ...(DEMO_CODES[id] ?? { method: 'GPS' as const, code: id }),
      ...(lat !== null && lng !== null && { spot: { lat, lng, accuracy_m: 10 } }),
    },
    name: `${position}. ${name} (${kind})`,
  }));
  // The rest props are just visible and onClose.
  return <PickerSheet {...sheet} title={t('Simulate a scan (developer)')} options={options} onSelect={onScan} />;
}

const styles = StyleSheet.create({
  tag: { alignItems: 'center', gap: 20, paddingVertical: 16 },
  answers: { flexDirection: 'row', gap: 12 },
});
