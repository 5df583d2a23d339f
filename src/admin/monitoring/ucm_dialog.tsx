import { useState } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { ListRow, SectionTitle, Sheet, TextDialog, useTones } from '@/kit';

import { UCM_COMMANDS, type UcmCommand } from '../socket/commands';
import type { AdminVehicle } from '../socket/types';
import { useLink } from '../socket/use_link';
import { nameOf } from './devices';

interface UcmDialogProps {
  device: AdminVehicle;
  /** `values` such as "n=1;state=0". */
  onSend: (command: string, values?: string) => void;
  onClose: () => void;
}

const SECTIONS = [...new Set(UCM_COMMANDS.map(({ category }) => category))].map((title) => ({
  title,
  data: UCM_COMMANDS.filter(({ category }) => category === title),
}));

/** "n=;state=" for "n,state". */
const blanksFor = (params: string) =>
  params
    .split(',')
    .map((name) => `${name}=`)
    .join(';');

/** The commands that every kind of device understands: one is chosen, then completed or confirmed, then sent. */
export function UcmDialog({ device, onSend, onClose }: UcmDialogProps) {
  const t = useT();
  const whenLinked = useLink();
  const { tint } = useTones();
  const [chosen, setChosen] = useState<UcmCommand>();

  const run = (command: UcmCommand) => {
    const { cmd, params, dangerous } = command;
    if (params) return setChosen(command);
    whenLinked(() => {
      onClose();
      if (!dangerous) return onSend(cmd);
      Alert.alert(`UCM ${cmd}`, `${nameOf(device)}\n${t('Confirm this command?')}`, [
        { text: t('Cancel'), style: 'cancel' },
        { text: t('Confirm'), style: 'destructive', onPress: () => whenLinked(() => onSend(cmd, 'confirm=yes')) },
      ]);
    });
  };

  if (chosen) {
    return (
      <TextDialog
        title={`UCM ${chosen.cmd} — ${nameOf(device)}`}
        placeholder={chosen.params}
        initial={blanksFor(chosen.params)}
        accept={t('Send')}
        exact
        optional
        multiline
        onAccept={(values) =>
          whenLinked(() => {
            onClose();
            onSend(chosen.cmd, values);
          })
        }
        onClose={onClose}
      />
    );
  }
  return (
    <Sheet
      visible
      title={`UCM · ${nameOf(device)}`}
      sign={<Icon glyph="flash" color={tint} />}
      scroll={false}
      onClose={onClose}
    >
      <SectionList
        sections={SECTIONS}
        keyExtractor={({ cmd }) => cmd}
        stickySectionHeadersEnabled={false}
        style={styles.list}
        renderSectionHeader={({ section }) => (
          <View style={styles.heading}>
            <SectionTitle title={section.title} />
          </View>
        )}
        renderItem={({ item }) => (
          <ListRow title={item.name} subtitle={item.params} danger={item.dangerous} onPress={() => run(item)} />
        )}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  heading: { paddingHorizontal: 20, paddingTop: 8 },
});
