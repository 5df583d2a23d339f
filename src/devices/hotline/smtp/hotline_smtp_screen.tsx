/*
 * Lists the SMTP hosts as cards and lets an administrator add, edit or delete them through what
 * `useRecords` returns. Two things open over the list, each with its own state: the form while
 * `editing` is set, and a sheet with the full error log while `explained` holds a host. The short
 * error at the foot of a card sets `explained`, and closing the sheet clears it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, Empty, Fact, ListPage, nameOf, Pill, Sheet, Text, TONES, UI_GLYPHS, useRecords } from '@/kit';
import { DELETE, RowButton } from '@/kit/lists/swipe_row';
import { screenFav } from '@/kit/menu/favourites';
import { administered } from '@/kit/pages/administered';
import { SwipeCard } from '@/kit/records/swipe_card';

import { deleteSmtpHost, listSmtpHosts, type SmtpHost } from '../../api/hotline/mail_hosts';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { HostForm } from './host_form';

/**
 * Works above the body of `SmtpHosts` because function declarations are hoisted. `LOOK` is set
 * later too, but it is read only when the component renders.
 */
export const HotlineSmtpScreen = administered('SMTP Settings', SmtpHosts);

const LOOK = { label: 'SMTP Settings', glyph: HOTLINE_GLYPHS.smtp, color: HOTLINE_COLORS.smtp };

/** The servers through which the platform sends its mail. */
function SmtpHosts() {
  const t = useT();
  const title = t('SMTP Settings');
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title,
    question: t('Delete'),
    list: listSmtpHosts,
    remove: deleteSmtpHost,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this SMTP host?')}`,
    failure: { reasons: { IN_USE: 'This host is used by an account.' } },
  });
  // The host whose error is open; undefined keeps the sheet closed. It is the row as it was when
  // pressed, so a reload of the list does not change the text being read.
  const [explained, setExplained] = useState<SmtpHost>();
  // Active and Last error are counted apart and may overlap. Three hosts, two of them active and
  // one of those with a log, give 3, 2 and 1.
  const hosts = loaded.data ?? [];

  // A card names its server in one line: host `mx` on port 587 with `modssl` set reads `mx:587 ·
  // SSL`. The sheet stays mounted while closed, which is why its texts must cope with `explained`
  // being undefined.
  return (
    <ListPage
      favourite={screenFav('HotlineSmtp', LOOK)}
      title={title}
      figures={[
        { label: 'SMTP hosts', value: hosts.length },
        { label: 'Active', value: hosts.filter(({ active }) => active).length, color: TONES.darkGreen },
        { label: 'Last error', value: hosts.filter(({ last_log }) => last_log).length, color: TONES.amber },
      ]}
      of={loaded}
      placeholder={t('Search...')}
      searched={({ name, smtphost, maileraddress }) => [name, smtphost, maileraddress]}
      renderCard={(host) => (
        <SwipeCard
          title={nameOf(host)}
          sign={{ glyph: HOTLINE_GLYPHS.smtp, color: colorOf(host) }}
          marks={
            <View>
              <Pill title={t(host.active ? 'Active' : 'Disabled')} color={colorOf(host)} filled={host.active} />
            </View>
          }
          onPress={presses(host).onPress}
          actions={[{ ...DELETE, onPress: () => askToDelete(host) }]}
          foot={host.last_log ? <LastError log={host.last_log} onPress={() => setExplained(host)} /> : undefined}
        >
          <CardText lines={1}>{`${host.smtphost}:${host.smtpport}${host.modssl ? ' · SSL' : ''}`}</CardText>
          {host.maileraddress ? <CardText lines={1}>{host.maileraddress}</CardText> : null}
        </SwipeCard>
      )}
      empty={
        <Empty
          glyph={HOTLINE_GLYPHS.smtp}
          title={t('No SMTP host')}
          subtitle={t('Add a mail host to send emails from the platform.')}
        />
      }
      onAdd={add}
    >
      {editing && <HostForm editing={editing} />}
      <Sheet
        visible={explained !== undefined}
        title={t('Last error')}
        subtitle={explained && nameOf(explained)}
        onClose={() => setExplained(undefined)}
      >
        <Text selectable variant="caption" style={styles.log}>
          {explained?.last_log}
        </Text>
      </Sheet>
    </ListPage>
  );
}

/**
 * Shared by the sign and the pill, so the two agree. It looks at `active` alone: an active host
 * with an error stays green and shows the error only at its foot.
 */
const colorOf = ({ active }: SmtpHost) => (active ? TONES.darkGreen : TONES.gray);

/** Its first line; a press shows the others. */
function LastError({ log, onPress }: { log: string; onPress: () => void }) {
  // A log of `refused`, a line break and `code 5` shows `refused` here; a log without a line break
  // shows whole.
  const t = useT();
  return (
    <RowButton onPress={onPress} style={({ pressed }) => [styles.error, pressed && styles.pressed]}>
      <Fact glyph={UI_GLYPHS.warning} text={`${t('Last error')} — ${log.split('\n')[0]}`} color={TONES.amber} />
    </RowButton>
  );
}

/**
 * The height of 44 gives a single line of text a full touch target, and the negative margin draws
 * it back up by 10 towards what stands above.
 */
const styles = StyleSheet.create({
  error: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 12, marginTop: -10 },
  pressed: { opacity: 0.6 },
  log: { fontFamily: 'monospace' },
});
