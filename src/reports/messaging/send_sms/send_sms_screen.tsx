/*
 * Lays out the screen on which a single SMS is written and sent. SendSmsScreen calls useSms once
 * and hands the result down, so the recipient, the message and the send button work on one draft:
 * the fields write to it through change, and the button in the footer calls send. The blocks
 * appear once the allowance has been loaded, and the button follows canSend.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import {
  Block,
  FormField,
  LoadedView,
  Look,
  PickerButton,
  PickerSheet,
  Pill,
  SaveBar,
  Screen,
  Text,
  TONES,
} from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { EXAMPLE_NUMBER } from '../frame/recipients';
import { Allowance } from './allowance';
import { useSms } from './use_sms';

type Sms = ReturnType<typeof useSms>;

/**
 * Kept outside the component, so that Look gets the same object on each render.
 */
const SENDING_LOOK = { accent: MSG_COLORS.sendsms };

export function SendSmsScreen() {
  const t = useT();
  // Called here and not in the blocks: each call has a draft of its own, and one kept above
  // LoadedView outlasts the blocks being taken down and shown again.
  const sms = useSms();
  // Without data there is no footer, hence nothing to send with. The refresh sign needs data as
  // well, since the first load is left to LoadedView.
  const { quota } = sms;
  return (
    <Screen
      title={t('Send SMS')}
      subtitle={quota.data && `${quota.data.cur} / ${quota.data.max}`}
      align="start"
      actions={<FavoriteButton fav={makeFav('SendSms')} />}
      onRefresh={quota.reload}
      refreshing={quota.loading && quota.data !== undefined}
      footer={
        quota.data && (
          <Look value={SENDING_LOOK}>
            <SaveBar
              title={t('Send')}
              glyph={MSG_GLYPHS.send}
              note={sms.warning && t(sms.warning)}
              saving={sms.sending}
              disabled={!sms.canSend}
              onPress={sms.send}
            />
          </Look>
        )
      }
    >
      <LoadedView of={quota} withReason>
        {(known) => (
          <>
            <Allowance quota={known} />
            <Recipient sms={sms} />
            <Message sms={sms} />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

function Recipient({ sms: { draft, change, recipient, vehicles } }: { sms: Sms }) {
  const t = useT();
  const [isPicking, setPicking] = useState(false);
  const pick = () => {
    // Asked for on each opening, so vehicles that could not be loaded earlier get another chance
    // without leaving the screen.
    vehicles.retry();
    setPicking(true);
  };
  // The option 0 stands for no vehicle, the same value the draft starts with, so picking it makes
  // the number count again. The number stays in the draft while a vehicle is picked; send just
  // passes it over.
  return (
    <Block title={t('Recipient')}>
      <PickerButton title={recipient} glyph={MSG_GLYPHS.vehicle} onPress={pick} />
      <Text variant="note" tone="quiet">
        {t('Picking a vehicle sends to the driver currently assigned to it, and ignores the number below.')}
      </Text>
      <FormField
        label="Number"
        hint="International format, without + or 00 — the server strips them anyway."
        placeholder={t(EXAMPLE_NUMBER)}
        keyboardType="phone-pad"
        value={draft.number}
        onChange={(number) => change({ number })}
      />
      {isPicking && (
        <PickerSheet
          visible
          title={t('Vehicle')}
          options={[{ value: 0, label: 'No vehicle' }, ...vehicles.options]}
          value={draft.vehicle}
          onSelect={(vehicle) => change({ vehicle })}
          onClose={() => setPicking(false)}
          searchable
        />
      )}
    </Block>
  );
}

function Message({ sms: { draft, change, parts } }: { sms: Sms }) {
  const t = useT();
  // The pill turns amber from the second part on: 161 plain letters show as '161 characters' and
  // '2 SMS'.
  return (
    <Block title={t('Message')}>
      <FormField
        label="Text"
        value={draft.text}
        onChange={(text) => change({ text })}
        autoCapitalize="sentences"
        multiline
      />
      <View style={styles.length}>
        <Text variant="caption" tone="quiet">{`${draft.text.length} ${t('characters')}`}</Text>
        <Pill title={`${parts} SMS`} color={parts > 1 ? TONES.amber : MSG_COLORS.plain} />
      </View>
      <FormField
        label="Signature"
        hint="Appended to the text by the server for non-partner accounts."
        value={draft.signature}
        onChange={(signature) => change({ signature })}
      />
    </Block>
  );
}

const styles = StyleSheet.create({
  length: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
