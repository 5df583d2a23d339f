import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useLateTaps } from '@/core/state/late_taps';
import { useLoad } from '@/core/state/load';
import { Button, CardText, Panel, RecordCard, SectionTitle, Text, UI_GLYPHS, useTones } from '@/kit';

import { listProducts } from '../api/products';
import { INVOICE_LINE_MODE_LABELS } from '../shared/labels';
import { computeLineTotal, type InvoiceLine } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { Catalog } from './catalog';
import { LineEditor } from './line_editor';
import { lineOf, NEW_LINE } from './line_draft';

interface LineItemsProps {
  lines: readonly InvoiceLine[];
  /** The currency. */
  unit: string;
  onChange: (lines: readonly InvoiceLine[]) => void;
}

/** The lines of the document, and the ways to add one. */
export function LineItems({ lines, unit, onChange }: LineItemsProps) {
  const t = useT();
  const { colors } = useTones();
  const [opened, setOpened] = useState<{ line: InvoiceLine; position?: number }>();
  const [isChoosing, setChoosing] = useState(false);
  const [search, setSearch] = useState('');
  const [isWanted, setWanted] = useState(false);
  // The next line comes to the place of one that is deleted.
  const tap = useLateTaps();
  const products = useLoad(isWanted || null, listProducts);

  const openCatalog = () => {
    setWanted(true);
    setChoosing(true);
    if (products.failed) products.reload();
  };
  const keep = (line: InvoiceLine) => {
    const position = opened?.position;
    onChange(position === undefined ? [line, ...lines] : lines.map((old, index) => (index === position ? line : old)));
    setOpened(undefined);
    setChoosing(false);
  };

  return (
    <View style={styles.section}>
      <SectionTitle title={`${t('Line items')} (${lines.length})`} />
      <View style={styles.buttons}>
        <Button
          title={t('Catalog')}
          icon={<Icon glyph="boxfragilelogisticsthissideupup" size={16} color={colors.primaryText} />}
          onPress={openCatalog}
          style={styles.button}
        />
        <Button
          title={t('Custom')}
          variant="secondary"
          icon={<Icon glyph={UI_GLYPHS.add} size={14} color={colors.text} />}
          onPress={() => setOpened({ line: NEW_LINE })}
          style={styles.button}
        />
      </View>
      {lines.length === 0 && (
        <Panel style={styles.none}>
          <Text variant="small" tone="quiet" style={styles.centred}>
            {t('No line yet. Add from catalog or custom.')}
          </Text>
        </Panel>
      )}
      {lines.map((line, position) => (
        <LineCard
          key={position}
          line={line}
          onPress={() => setOpened({ line, position })}
          onDelete={() => tap(() => onChange(lines.filter((_, index) => index !== position)))}
        />
      ))}
      {isChoosing && (
        <Catalog
          of={products}
          unit={unit}
          search={search}
          onSearch={setSearch}
          // It stays below the line: whoever chose the wrong product goes back to the others.
          onChoose={(product) => setOpened({ line: lineOf(product) })}
          onClose={() => setChoosing(false)}
        />
      )}
      {opened && (
        <LineEditor
          line={opened.line}
          isNew={opened.position === undefined}
          unit={unit}
          onKeep={keep}
          onClose={() => setOpened(undefined)}
        />
      )}
    </View>
  );
}

interface LineCardProps {
  line: InvoiceLine;
  onPress: () => void;
  onDelete: () => void;
}

function LineCard({ line, onPress, onDelete }: LineCardProps) {
  const t = useT();
  const { name, qty, vehicles, price, mode, code } = line;
  const times = mode === 'M' && vehicles > 0 ? `${vehicles} ${t('veh.')} × ` : '';
  const way = INVOICE_LINE_MODE_LABELS[mode.toUpperCase()];
  return (
    <RecordCard title={name} onPress={onPress} onDelete={onDelete}>
      <View style={styles.counted}>
        <View style={styles.count}>
          <CardText lines={2}>
            {[`${qty} × ${times}${fmtMoney(price)}`, code, way && t(way)].filter(Boolean).join(' · ')}
          </CardText>
        </View>
        <Text weight="bold">{fmtMoney(computeLineTotal(line))}</Text>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
  none: { padding: 16, borderStyle: 'dashed' },
  counted: { flexDirection: 'row', alignItems: 'flex-end', gap: 10 },
  count: { flex: 1, minWidth: 0 },
  centred: { textAlign: 'center' },
});
