/*
 * Shows and saves the five phone numbers that may query the fleet by SMS, along with a password
 * that can be set but isn't read back. The numbers live in a form filled from the server; the
 * password is local state beside it, as the server tells only whether there is one. Saving goes
 * from `save` through `write` to `store`, which hands `send` to the form, so that a colleague's
 * numbers can be compared before all five are replaced.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { useForm } from '@/core/state/forms';
import { useWrite, type Agree } from '@/core/state/write';
import { Block, FormField, LoadedView, SaveBar, Screen, Text, useAskBeforeLeaving } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { getSmsTracking, saveSmsTracking } from '../../api/sms';
import { MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { EXAMPLE_NUMBER } from '../frame/recipients';

/**
 * Places count from 0 here and from 1 on the screen, where place 0 is "Number 1". They are also
 * the names of the form's fields.
 */
const PLACES = [0, 1, 2, 3, 4] as const;
const SILENT_SERVER = 'The server did not answer. On a server older than 09/09/2026, saving a password fails silently.';

/** A field for each number, so that reading again brings the others up to date and leaves a typed one alone. */
type Fields = Record<(typeof PLACES)[number], string> & { hasPassword: boolean };

const BLANK: Fields = { 0: '', 1: '', 2: '', 3: '', 4: '', hasPassword: false };

async function readFields(): Promise<Partial<Fields>> {
  const { numbers, hasPassword } = await getSmsTracking();
  // The index of each number becomes its field name: two numbers give the fields 0 and 1, and
  // leave 2 to 4 out.
  return { ...Object.fromEntries(numbers.entries()), hasPassword };
}

export function SmsTrackingScreen() {
  const t = useT();
  const title = t('SMS tracking');
  const form = useForm(0, readFields, BLANK);
  const [password, setPassword] = useState('');
  const { write, busy } = useWrite();
  // The password isn't part of the form, so it has to be counted as a change by itself.
  useAskBeforeLeaving(form.changed || password !== '', title, busy);
  const numbers = PLACES.map((place) => form.values[place]);
  const count = numbers.filter((number) => number.trim()).length;

  const saved = () => {
    // Cleared only if it is still the one that was sent. `password` is the value from the render
    // in which the save began, so anything typed since then stays.
    setPassword((last) => (last === password ? '' : last));
    form.saved();
  };
  const save = () => {
    // Emptying all five numbers is refused, unless a new password goes with it.
    if (!count && !password) return Alert.alert(title, t('Add at least one authorised number.'));
    write(store, {
      title,
      refused: 'Failed',
      ended: form.reload,
      done: saved,
      tell: { title, text: t('Saved.') },
    });
  };
  const store = async (agree: Agree) => {
    // Shared by `send` and the `finally` below. It is set only by the save call itself, so a
    // failure while asking for agreement isn't mistaken for a lost answer.
    let isLost = false;
    // A place is taken when their number is neither the one read before nor the one about to be
    // sent. If it was empty, A is typed here and B is found there, the user is asked; if A is
    // found there, nothing is asked.
    const send = async (toSave: Partial<Fields>, _: Partial<Fields>, theirs: Partial<Fields>) => {
      // Where both have taken the same free place, a colleague's number would go without a word.
      const taken = PLACES.filter(
        (place) => theirs[place] && ![form.was[place], toSave[place]].includes(theirs[place]),
      );
      // For place 1 that line reads "Number 2: B → A", with a dash for A if the place is being
      // emptied.
      const replaced = taken.map((place) => `${t('Number')} ${place + 1}: ${theirs[place]} → ${toSave[place] || '—'}`);
      if (replaced.length) await agree({ title: t('This has been changed meanwhile'), text: replaced.join('\n') });
      // Cleared for each attempt, so that an earlier lost answer doesn't decide how a later one is
      // reported.
      isLost = false;
      await saveSmsTracking({ numbers: PLACES.map((place) => toSave[place] ?? ''), password }).catch(
        (failure: unknown) => {
          // Noted and then thrown on, so that the form still learns of the failure.
          isLost = gotNoAnswer(failure);
          throw failure;
        },
      );
    };
    // A throw inside `finally` replaces the outcome, even a good one. So with a password typed and
    // its answer lost, the user is told of it although form.store may have resolved.
    await form.store(send).finally(() => {
      // The numbers can be read again, and the password can't.
      if (password && isLost) throw new Refused(SILENT_SERVER);
    });
  };

  return (
    <Screen
      held={busy}
      title={title}
      subtitle={form.read ? `${count}/${PLACES.length} ${t('numbers')}` : undefined}
      align="start"
      actions={<FavoriteButton fav={makeFav('SmsTracking')} />}
      onRefresh={form.reload}
      refreshing={form.loading && form.read}
      // A save replaces all five numbers, so there is none before they were read.
      footer={form.read ? <SaveBar saving={busy} onPress={save} /> : undefined}
    >
      <LoadedView of={{ ...form, data: form.read ? form.values : undefined }} withReason>
        {({ hasPassword }) => (
          <>
            <Block
              title={t('Authorised numbers')}
              sign={{ glyph: MSG_GLYPHS.smstracking, color: MSG_COLORS.smstracking }}
              pill={{ title: `${count}/${PLACES.length}`, color: colorOf(count > 0) }}
            >
              <Text variant="note" tone="quiet">
                {t('Only these numbers may query the fleet by SMS. Any other sender is ignored.')}
              </Text>
              {PLACES.map((place) => (
                <FormField
                  key={place}
                  name={`${t('Number')} ${place + 1}`}
                  placeholder={t(EXAMPLE_NUMBER)}
                  keyboardType="phone-pad"
                  autoComplete="off"
                  value={form.values[place]}
                  onChange={(typed) => form.set(place, typed.replace(/[^\d+]/g, ''))}
                />
              ))}
            </Block>
            <Block
              title={t('Password')}
              pill={{ title: t(hasPassword ? 'Set' : 'Not set'), color: colorOf(hasPassword) }}
            >
              <FormField
                label="New password"
                hint="Leave empty to keep the current one. There is no way to clear it from here."
                // Else the password of the sign-in would be filled in here, and saved.
                autoComplete="new-password"
                secure
                value={password}
                onChange={setPassword}
              />
            </Block>
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

/**
 * Used for both pills: a single number, or a password that is set, is enough for the brighter
 * state's colour.
 */
const colorOf = (isSet: boolean) => (isSet ? MSG_COLORS.smstracking : MSG_COLORS.off);
