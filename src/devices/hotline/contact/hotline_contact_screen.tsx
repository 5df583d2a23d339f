/*
 * Edits the single record that holds the hotline's phone numbers, e-mail addresses and SMS
 * gateway. The record is read into a form, which the fields share; saving checks the two required
 * entries, strips the blanks and sends the result, after which the screen is left. Both the fields
 * and the save bar wait until the record has been read.
 */
import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useForm, type Form } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { FormField, LoadedView, SaveBar, Screen, SelectField, UI_GLYPHS, useAskBeforeLeaving } from '@/kit';
import { FavoriteButton, screenFav } from '@/kit/menu/favourites';

import { getHotlineContact, saveHotlineContact, type HotlineContactInfo } from '../../api/hotline/contact';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { engineOptions } from '../shared/engine_options';

const FAVOURITE = screenFav('HotlineContact', {
  label: 'Hotline Contact',
  glyph: HOTLINE_GLYPHS.contact,
  color: HOTLINE_COLORS.contact,
});

/**
 * Serves as the form's starting values, as the record when the server has none, and as the source
 * of keys that a stored record lacks.
 */
const BLANK: HotlineContactInfo = { phone1: '', phone2: '', phone3: '', email: '', sms_gateway: '' };

/** How customers reach the hotline, and where the server's own alerts go. */
export function HotlineContactScreen() {
  const t = useT();
  const title = t('Hotline Contact');
  // An answer without a record counts as a successful read of an empty one, so a first contact can
  // be entered. A failed read throws instead and leaves `form.read` unset.
  const form = useForm('contact', async () => (await getHotlineContact()) ?? BLANK, BLANK);
  const { write, busy } = useWrite();
  useAskBeforeLeaving(form.changed, title, busy);

  const save = () => {
    // Blanks alone count as empty: "  " trims to "" and stops here, before anything is sent.
    if (!form.values.phone1.trim()) return Alert.alert(title, t('Phone 1 is required.'));
    if (!form.values.email.trim()) return Alert.alert(title, t('At least one email is required.'));
    // What is sent is the contact that `form.store` hands over, not `form.values`, so that changes
    // made elsewhere in the meantime can be kept. `BLANK` lies beneath it so that a missing key
    // becomes "" and `trimmed` has a string to work on.
    write(() => form.store((contact) => saveHotlineContact(trimmed({ ...BLANK, ...contact })), { lists: ['email'] }), {
      title,
      refused: 'Failed',
      ended: form.reload,
      done: form.saved,
      tell: { title, text: t('Saved.') },
      back: true,
    });
  };

  return (
    <Screen
      held={busy}
      title={title}
      align="start"
      actions={<FavoriteButton fav={FAVOURITE} />}
      // Saved over a record that could not be read, an empty form would erase it.
      footer={form.read && <SaveBar glyph={UI_GLYPHS.check} onPress={save} saving={busy} />}
    >
      <LoadedView of={{ ...form, data: form.read || undefined }} withReason>
        {() => <Fields form={form} />}
      </LoadedView>
    </Screen>
  );
}

/**
 * The gateway passes through untouched because it is picked from a list, and a trimmed value might
 * no longer match its option. The other four are typed by hand.
 */
const trimmed = ({ sms_gateway, ...typed }: HotlineContactInfo): HotlineContactInfo => ({
  phone1: typed.phone1.trim(),
  phone2: typed.phone2.trim(),
  phone3: typed.phone3.trim(),
  email: typed.email.trim(),
  sms_gateway,
});

/**
 * The empty option at the head of the gateways lets a choice be taken back. `phone3` is not one
 * more number for customers to call: it receives the automatic alerts, as its label and hint say.
 */
function Fields({ form: { values, field } }: { form: Form<HotlineContactInfo> }) {
  const engines = useChoices(engineOptions);
  return (
    <>
      <FormField label="Phone 1" {...field('phone1')} keyboardType="phone-pad" required />
      <FormField label="Phone 2" {...field('phone2')} keyboardType="phone-pad" />
      <FormField
        label="Server Hotline SMS"
        hint="Receives the automatic Socket Status alerts."
        {...field('phone3')}
        keyboardType="phone-pad"
      />
      <SelectField
        label="SMS Gateways"
        {...field('sms_gateway')}
        options={[{ value: '', label: 'Select...' }, ...engines.options]}
        onOpen={engines.retry}
        // One that is no longer offered shows as it is stored.
        placeholder={values.sms_gateway}
        glyph={HOTLINE_GLYPHS.smsGateway}
        searchable
      />
      <FormField
        label="Emails list"
        hint="Separate several addresses with a comma."
        {...field('email')}
        keyboardType="email-address"
        multiline
        required
      />
    </>
  );
}
