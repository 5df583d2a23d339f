import { useDeferredValue, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import {
  collectLeafOids,
  getDriversTree,
  getTrailersTree,
  getVehiclesTree,
  type VehicleTreeNode,
} from '@/fleet/api/vehicles';
import { Button, Failed, Loading, OldNotice, OverlayScreen, SaveBar, SearchField, Text } from '@/kit';
import { useUnseen } from '@/kit/sheets/others';

import { usePickerLoad } from './picker_load';
import { TreeList } from './tree_list';
import { branchKeys, pruneTree, toggleOids, treeRows } from './tree_rows';

export const TREES = { vehicles: getVehiclesTree, drivers: getDriversTree, trailers: getTrailersTree };

interface FleetTreePickerProps {
  visible: boolean;
  kind: keyof typeof TREES;
  selected: readonly number[];
  /** Called at every press with the whole new selection, and with all that could be selected. */
  onChange: (selected: number[], leaves: readonly number[]) => void;
  onClose: () => void;
  /** An opening with nothing selected selects everything. */
  selectAllByDefault?: boolean;
  title?: string;
  /** What a selected one is called that the tree doesn't hold. */
  nameOf?: (oid: number) => string;
}

/** As the oid of a group, which no group has. */
const STRANGERS = -1;

/**
 * Vehicles, drivers or trailers by their groups. It keeps no selection of its own, so closing it changes nothing.
 *
 * Who is selected and not in the tree has left the fleet, or belongs to a group that a sub-user doesn't see. They stay
 * selected until they are taken off by hand, in a group of their own.
 */
export function FleetTreePicker({ visible, kind, selected, onChange, onClose, ...props }: FleetTreePickerProps) {
  const t = useT();
  const { data, loading, failed, reload } = usePickerLoad(visible, kind, 'always', async () => {
    const selectsAll = props.selectAllByDefault && !selected.length;
    const root = (await TREES[kind]({ checkbox: true })) ?? undefined;
    const leaves = new Set(collectLeafOids(root));
    // An empty tree says nothing about anybody.
    const strangers = leaves.size ? selected.filter((oid) => !leaves.has(oid)) : [];
    const named = strangers.map((oid) => ({ oid, text: props.nameOf?.(oid) ?? `#${oid}`, leaf: true }));
    const group = { oid: STRANGERS, text: t('Not in your fleet'), leaf: false, children: named };
    const shown = root && strangers.length ? { ...root, children: [group, ...(root.children ?? [])] } : root;
    return { root: shown, leaves: [...leaves], strangers, selectsAll };
  });
  const { search, expanded, expand, rows } = useShownTree(data?.root);

  const select = (next: readonly number[]) => onChange([...next], data?.leaves ?? []);
  const selectByDefault = useEffectEvent(select);
  useEffect(() => {
    if (data?.selectsAll && data.leaves.length) selectByDefault(data.leaves);
  }, [data]);

  const unseen = useUnseen(selected, data?.leaves);

  if (!visible) return null;
  const total = data && data.leaves.length + data.strangers.length;
  const actions = (
    <>
      <Button
        title={t('All')}
        variant="ghost"
        size="sm"
        disabled={!data}
        onPress={() => data && select([...unseen, ...data.leaves])}
      />
      <Button title={t('None¦select nothing')} variant="ghost" size="sm" onPress={() => select(unseen)} />
    </>
  );
  const footer = (
    <SaveBar title={t('Confirm')} onPress={onClose}>
      <Text variant="small" tone="quiet" style={styles.count}>
        {`${selected.length}${total ? ` / ${total}` : ''} ${t('selected')}`}
      </Text>
    </SaveBar>
  );
  const body = () => {
    if (loading) return <Loading />;
    if (!data) return <Failed text={t('Could not load')} failed={failed} onRetry={reload} />;
    return (
      <>
        {failed && <OldNotice failed={failed} onRetry={reload} />}
        <TreeList
          rows={rows}
          search={search.value}
          selected={new Set(selected)}
          expanded={expanded}
          onToggle={(oids) => oids.length > 0 && select(toggleOids(selected, oids))}
          onExpand={expand}
        />
      </>
    );
  };
  return (
    <OverlayScreen
      title={props.title ?? t('Select')}
      align="start"
      onClose={onClose}
      actions={actions}
      bar={<SearchField {...search} placeholder={t('Search...')} />}
      footer={footer}
      scroll={false}
    >
      {body()}
    </OverlayScreen>
  );
}

/** A tree that arrives opens its first level; a search opens every branch that it finds. */
function useShownTree(root: VehicleTreeNode | undefined) {
  const [text, setText] = useState('');
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set());
  const wanted = useDeferredValue(text).trim();
  const shown = root && wanted ? pruneTree(root, finder(wanted)) : root;

  const [seen, setSeen] = useState<{ root?: VehicleTreeNode; wanted: string }>({ wanted });
  if (seen.root !== root || seen.wanted !== wanted) {
    setSeen({ root, wanted });
    if (wanted) setExpanded(new Set(branchKeys(shown, true)));
    else if (seen.root !== root) setExpanded(new Set([...expanded, ...branchKeys(root, false)]));
  }

  const expand = (key: string) =>
    setExpanded((last) => {
      const next = new Set(last);
      if (!next.delete(key)) next.add(key);
      return next;
    });
  const rows = treeRows(shown, (key) => expanded.has(key));
  return { search: { value: text, onChange: setText }, expanded, expand, rows };
}

const styles = StyleSheet.create({ count: { flex: 1, alignSelf: 'center' } });
