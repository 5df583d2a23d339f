import { Keyboard, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useLateTaps } from '@/core/state/late_taps';
import { AMOUNT, ChipRow, Editor, FormField, NumberField, SaveBar } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { INVOICE_LINE_MODE_LABELS, INVOICE_LINE_USAGE_LABELS } from '../shared/labels';
import { computeLineTotal, type InvoiceLine } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { readLine, typedLine, VEHICLES } from './line_draft';

const MODES = Object.entries(INVOICE_LINE_MODE_LABELS).map(([value, label]) => ({ value, label }));

interface LineEditorProps {
  /** What it begins with. */
  line: InvoiceLine;
  isNew: boolean;
  unit: string;
  onKeep: (line: InvoiceLine) => void;
  onClose: () => void;
}

export function LineEditor({ line: opened, isNew, unit, onKeep, onClose }: LineEditorProps) {
  const t = useT();
  const { values, field, changed } = useDraft(0, typedLine(opened));
  const tap = useLateTaps();
  const { line, wrong } = readLine(values, opened);
  const counted = INVOICE_LINE_USAGE_LABELS[line.usage.toUpperCase()];

  const keep = () => {
    if (!wrong) return onKeep(line);
    // A field says what it cannot read once it is left.
    Keyboard.dismiss();
    Alert.alert(t('Edit invoice'), t('Invalid amount.'));
  };

  return (
    <Editor
      title={t(isNew ? 'New line' : 'Edit line')}
      changed={changed}
      saving={false}
      onClose={onClose}
      footer={
        <SaveBar
          title={t(isNew ? 'Add' : 'Update')}
          note={
            line.name ? `${t('Line total')}: ${fmtMoney(computeLineTotal(line), unit)}` : t('Line name is required.')
          }
          disabled={!line.name}
          onPress={() => tap(keep)}
        />
      }
    >
      <FormField
        label="Name"
        required
        {...field('name')}
        placeholder={t('Product / service')}
        autoCapitalize="sentences"
        autoFocus={!opened.name}
      />
      <View style={styles.pair}>
        <View style={styles.half}>
          <NumberField
            label="Quantity"
            unit={counted && t(counted)}
            {...AMOUNT}
            {...field('qty')}
            placeholder="0"
            selectTextOnFocus
            autoFocus={isNew && Boolean(opened.name)}
          />
        </View>
        <View style={styles.half}>
          <NumberField
            label="Unit price"
            unit={unit}
            {...AMOUNT}
            {...field('price')}
            placeholder="0"
            selectTextOnFocus
          />
        </View>
      </View>
      <FieldFrame label="Mode">
        <ChipRow scroll={false} options={MODES} {...field('mode')} />
      </FieldFrame>
      {values.mode === 'M' && (
        <NumberField label="Vehicles" {...VEHICLES} {...field('vehicles')} placeholder="1" selectTextOnFocus />
      )}
      <FormField label="Product code" {...field('code')} placeholder={t('Optional')} autoCapitalize="characters" />
    </Editor>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
