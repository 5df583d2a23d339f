import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { encodeText } from '@/core/text/encode';
import { Icon, type Glyph } from '@/core/theme/icon';
import { Button, useTones } from '@/kit';
import { device } from '@/platform/device';

/** How a customer is reached. */
export function Contacts({ mobile, email }: { mobile: string; email: string }) {
  if (!mobile && !email) return null;
  return (
    <View style={styles.contacts}>
      {mobile ? <Contact glyph="phone1" shown={mobile} title="Phone" address={`tel:${mobile}`} /> : null}
      {email ? <Contact glyph="mail" shown={email} title="Email" address={mailTo(email)} /> : null}
    </View>
  );
}

/** Whoever wrote the address must not fill in the rest of the mail. */
const mailTo = (email: string) => `mailto:${encodeText(email).replaceAll('%40', '@')}`;

interface ContactProps {
  glyph: Glyph;
  shown: string;
  /** Of the dialog that shows it where nothing dials or writes. */
  title: TextKey;
  address: string;
}

function Contact({ glyph, shown, title, address }: ContactProps) {
  const t = useT();
  const { tint } = useTones();
  return (
    <Button
      variant="secondary"
      title={shown}
      icon={<Icon glyph={glyph} size={16} color={tint} />}
      onPress={() => void device.openAddress(address).catch(() => Alert.alert(t(title), shown))}
      style={styles.contact}
    />
  );
}

const styles = StyleSheet.create({
  contacts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  contact: { flexGrow: 1, maxWidth: '100%' },
});
