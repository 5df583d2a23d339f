import { useState } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { ListRow, SectionTitle, Sheet, TextDialog, useTones } from '@/kit';

import { EngineCut } from '../shared/engine_cut';
import { ENGINE_OFF, UCM_COMMANDS, type UcmCommand } from '../socket/commands';
import type { AdminVehicle } from '../socket/types';
import { useConfirm, useLink } from '../socket/use_link';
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

/** What the server wants to hear with a dangerous command. */
const CONFIRMED = 'confirm=yes';

/** "n=;state=" for "n,state". */
const blanksFor = (params: string) =>
  params
    .split(',')
    .map((name) => `${name}=`)
    .join(';');

/** What was filled in: a name without its value would set an odometer to nothing. */
function filledIn(typed: string, params: string) {
  const blanks = blanksFor(params).split(';');
  return typed
    .split(';')
    .filter((pair) => !blanks.includes(pair.trim()))
    .join(';');
}

/** The commands that every kind of device understands: one is chosen, then completed or confirmed, then sent. */
export function UcmDialog({ device, onSend, onClose }: UcmDialogProps) {
  const t = useT();
  const whenLinked = useLink();
  const confirm = useConfirm();
  const { tint } = useTones();
  const [chosen, setChosen] = useState<UcmCommand>();

  const run = (command: UcmCommand) => {
    const { cmd, params, dangerous } = command;
    if (params) return setChosen(command);
    whenLinked(() => {
      if (cmd === ENGINE_OFF) return setChosen(command);
      onClose();
      if (!dangerous) return onSend(cmd);
      // A restart is asked about here alone: the server wants no word for it.
      const values = cmd === 'REBOOT' ? undefined : CONFIRMED;
      confirm(`UCM ${cmd}`, `${nameOf(device)}\n${t('Confirm this command?')}`, () => onSend(cmd, values));
    });
  };

  if (chosen?.cmd === ENGINE_OFF) {
    return (
      <EngineCut
        vindex={device.vindex}
        name={nameOf(device)}
        onCut={() => onSend(ENGINE_OFF, CONFIRMED)}
        onClose={onClose}
      />
    );
  }
  if (chosen) {
    const send = (typed: string) => {
      const values = filledIn(typed, chosen.params);
      if (typed && !values) return Alert.alert(`UCM ${chosen.cmd}`, `${t('Missing parameter')}: ${chosen.params}`);
      whenLinked(() => {
        onClose();
        onSend(chosen.cmd, values);
      });
    };
    return (
      <TextDialog
        title={`UCM ${chosen.cmd} — ${nameOf(device)}`}
        placeholder={chosen.params}
        initial={blanksFor(chosen.params)}
        accept={t('Send')}
        exact
        optional
        multiline
        onAccept={send}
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
