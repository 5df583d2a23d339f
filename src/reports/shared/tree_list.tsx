import { useEffect, useRef } from 'react';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CheckMark, Chevron, Empty, Text, useTones } from '@/kit';

import type { TreeRow } from './tree_rows';

interface TreeListProps {
  rows: readonly TreeRow[];
  /** What was searched for: with another search the list begins at its top again. */
  search: string;
  selected: ReadonlySet<number>;
  expanded: ReadonlySet<string>;
  onToggle: (oids: readonly number[]) => void;
  onExpand: (key: string) => void;
}

const ROW_HEIGHT = 48;

export function TreeList({ rows, search, selected, expanded, onToggle, onExpand }: TreeListProps) {
  const t = useT();
  const height = ROW_HEIGHT * Math.max(1, useWindowDimensions().fontScale);
  const list = useRef<FlatList<TreeRow>>(null);
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [search]);
  return (
    <FlatList
      ref={list}
      data={rows}
      // A search then changes what the rows say, which costs less than making new ones.
      keyExtractor={(_, position) => String(position)}
      getItemLayout={(_, index) => ({ index, length: height, offset: height * index })}
      initialNumToRender={16}
      maxToRenderPerBatch={12}
      windowSize={3}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      ListEmptyComponent={<Empty title={t('No item.')} />}
      renderItem={({ item }) => (
        <Row
          row={item}
          height={height}
          count={item.oids.filter((oid) => selected.has(oid)).length}
          isOpen={expanded.has(item.key)}
          onToggle={onToggle}
          onExpand={onExpand}
        />
      )}
    />
  );
}

interface RowProps extends Pick<TreeListProps, 'onToggle' | 'onExpand'> {
  row: TreeRow;
  height: number;
  /** How many of its members are selected. */
  count: number;
  isOpen: boolean;
}

function Row({ row: { key, depth, node, oids }, height, count, isOpen, onToggle, onExpand }: RowProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const isBranch = Boolean(node.children?.length);
  const checked = count > 0 && (count === oids.length || 'mixed');
  return (
    <View style={[styles.row, { height, paddingLeft: depth * 18, borderBottomColor: colors.divider }]}>
      {isBranch ? (
        <Pressable
          role="button"
          aria-label={`${isOpen ? t('Collapse') : t('Expand')}: ${node.text}`}
          aria-expanded={isOpen}
          onPress={() => onExpand(key)}
          style={styles.slot}
        >
          <Chevron dir={isOpen ? 'down' : 'right'} color={quiet} />
        </Pressable>
      ) : (
        <View style={styles.slot} />
      )}
      <Pressable role="checkbox" aria-checked={checked} onPress={() => onToggle(oids)} style={styles.choice}>
        <CheckMark checked={checked} />
        <View style={styles.texts}>
          <Text numberOfLines={1} weight={node.leaf ? undefined : 'bold'}>
            {node.text}
          </Text>
          {isBranch && !node.leaf ? <Text variant="note" tone="quiet">{`${count}/${oids.length}`}</Text> : null}
        </View>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  row: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  slot: { width: 44, alignItems: 'center', justifyContent: 'center' },
  choice: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 12, paddingRight: 16 },
  texts: { flex: 1, minWidth: 0 },
});
