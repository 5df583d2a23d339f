/*
 * Draws the two steps of confirming a phone number: first a field for the number, then one for the
 * code. The state and the server calls live in `usePhoneVerification`; the screen hands its whole
 * result to the step that is current, and the step's fields and buttons call back into it. Errors
 * of both steps appear in one box above them. The success dialog and the "Later" button leave
 * through the same `close`.
 */
import { useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, TextInput, View, type TextInputProps } from 'react-native';

import { fill, useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { Button, Screen, Text, TEXT_SIZES, useTones } from '@/kit';
import { FieldFrame, useFieldBox } from '@/kit/fields/field_frame';
import { useInsets } from '@/kit/frame/insets';

import { usePhoneVerification } from './use_phone_verification';

/**
 * Derived from the hook, so a change to what it returns is checked by the compiler in both steps.
 */
type Verification = ReturnType<typeof usePhoneVerification>;

/**
 * Shown beside the field but not part of its value: with 690000100 typed, those nine digits are
 * what is sent, without 237.
 */
const PREFIX = '+237';

/** Confirms the account's mobile number by a code sent to it. It is offered after sign-in and can be put off. */
export function PhoneVerificationScreen({ navigation, route }: ScreenProps<'PhoneVerification'>) {
  const t = useT();
  const { top } = useInsets();
  // The two digits added to the tint below are its opacity: hex 22 is 34 of 255, about 13%. This
  // works only for a colour written as # and six digits.
  const { tint } = useTones();
  const close = () => {
    // The dialog of a success may be answered when the user has long gone elsewhere.
    if (!navigation.isFocused()) return;
    // Opened with no screen beneath it, there is nothing to go back to, so the tabs are shown
    // instead.
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.navigate('MainTabs');
  };
  // The hook runs `close` from the OK button of its success dialog, not as soon as the server
  // agrees.
  const verification = usePhoneVerification(close);
  // In the code step `number` is the one that the code was sent to, because the hook writes it
  // back after the request; the subtitle relies on that.
  const { step, number, error } = verification;

  return (
    <Screen style={[styles.page, { paddingTop: top + 24 }]}>
      <View style={[styles.badge, { backgroundColor: `${tint}22` }]}>
        <Icon name="phone1" size={34} color={tint} />
      </View>
      <Text accessibilityRole="header" variant="figure" weight="heavy" style={styles.title}>
        {t('Verify your phone number')}
      </Text>
      <Text tone="quiet" style={styles.subtitle}>
        {step === 'phone'
          ? t('Confirm your number to secure your account. We will send you a code.')
          : fill(t('Code sent to {0}'), number)}
      </Text>
      {error ? <ErrorBox message={error} onPress={verification.clearError} /> : null}
      {step === 'phone' ? <PhoneStep verification={verification} /> : <CodeStep verification={verification} />}
      {!route.params?.mandatory && <Button title={t('Later')} variant="ghost" onPress={close} />}
    </Screen>
  );
}

/**
 * The button and the keyboard's submit key both ask for the code. Using both is harmless, since
 * `requestCode` returns at once while a request is running.
 */
function PhoneStep({ verification }: { verification: Verification }) {
  const t = useT();
  const { colors } = useTones();
  // Until the user types, `number` is what the server knows. "+237 690000100" and "237690000100"
  // hide the prefix, while "690000100" shows it.
  const { number, requesting } = verification;
  // The number that the server knows may have its prefix already.
  const isWhole = /^(\+|237)/.test(number);
  return (
    <>
      <Entry
        label="Phone number"
        value={number}
        onChangeText={verification.typeNumber}
        placeholder="6XX XXX XXX"
        keyboardType="phone-pad"
        autoComplete="tel-national"
        onSubmitEditing={() => void verification.requestCode()}
        before={
          isWhole ? null : (
            <Text variant="title" tone="quiet" style={[styles.prefix, { borderRightColor: colors.inputBorder }]}>
              {PREFIX}
            </Text>
          )
        }
      />
      <Button
        title={t('Receive SMS code')}
        size="lg"
        loading={requesting}
        onPress={() => void verification.requestCode()}
      />
    </>
  );
}

/**
 * The code comes from typing or from a message that the hook hears during this step; either way
 * the user must submit it. A resend that is not refused raises `sent`, which as the key builds the
 * field anew and so focuses it again. A refused resend leaves the field and its text alone.
 * "Change number" returns to the first step with the number kept.
 */
function CodeStep({ verification }: { verification: Verification }) {
  const t = useT();
  const { code, sent, requesting, verifying } = verification;
  return (
    <>
      <Entry
        // A new code is typed into an empty field that has the focus.
        key={sent}
        label="Verification code"
        value={code}
        onChangeText={verification.typeCode}
        placeholder="------"
        keyboardType="number-pad"
        autoComplete="one-time-code"
        // A wrong code is typed over.
        selectTextOnFocus
        onSubmitEditing={() => void verification.verify()}
        style={styles.code}
      />
      <Button title={t('Verify')} size="lg" loading={verifying} onPress={() => void verification.verify()} />
      <View style={styles.links}>
        <Button title={t('Change number')} variant="ghost" onPress={verification.changeNumber} />
        <Button
          title={requesting ? `${t('Sending')}…` : t('Resend code')}
          variant="ghost"
          disabled={requesting}
          onPress={() => void verification.requestCode()}
        />
      </View>
    </>
  );
}

/**
 * The caller's props are spread first, so the focus handlers, `autoFocus` and the translated label
 * set here win over them. The style works the other way round: the caller's comes last, which lets
 * the code field enlarge its text.
 */
function Entry({ label, before, style, ...input }: TextInputProps & { label: TextKey; before?: ReactNode }) {
  const t = useT();
  const { colors, quiet } = useTones();
  // Kept here because the surrounding box draws the focus, while the input's own outline has no
  // width.
  const [focused, setFocused] = useState(false);
  return (
    <FieldFrame label={label}>
      <View style={useFieldBox({ focused })}>
        {before}
        <TextInput
          {...input}
          accessibilityLabel={t(label)}
          autoFocus
          placeholderTextColor={quiet}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[styles.input, { color: colors.text }, style]}
        />
      </View>
    </FieldFrame>
  );
}

/**
 * The whole box is the button that clears the error. The cross is hidden from screen readers,
 * which get the role and the "Close" hint instead, and the live region announces the message.
 */
function ErrorBox({ message, onPress }: { message: string; onPress: () => void }) {
  const t = useT();
  // This `error` is a colour, not the message. The 1f added to it is an opacity of 31 of 255,
  // about 12%, and needs a six-digit hex colour before it.
  const { error } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityHint={t('Close')}
      onPress={onPress}
      style={[styles.error, { backgroundColor: `${error}1f` }]}
    >
      <Text accessibilityLiveRegion="polite" weight="semibold" tone="error" style={styles.errorText}>
        {message}
      </Text>
      <Text aria-hidden variant="headline" tone="error">
        ×
      </Text>
    </Pressable>
  );
}

/**
 * The badge's radius is half its side, which makes it a circle. The subtitle's negative margin
 * takes 6 of the page's gap of 14, so it sits closer to the title.
 */
const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 440, alignSelf: 'center', gap: 14 },
  badge: {
    width: 76,
    height: 76,
    borderRadius: 38,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: { textAlign: 'center' },
  subtitle: { lineHeight: 20, textAlign: 'center', marginTop: -6, marginBottom: 4 },
  prefix: { paddingRight: 12, paddingVertical: 10, borderRightWidth: 1 },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    fontSize: TEXT_SIZES.title,
    paddingVertical: 0,
    // The box around it shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  code: { fontSize: TEXT_SIZES.figure, fontWeight: '700', letterSpacing: 8, textAlign: 'center' },
  links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 8 },
  error: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderRadius: 10,
  },
  errorText: { flex: 1 },
});
