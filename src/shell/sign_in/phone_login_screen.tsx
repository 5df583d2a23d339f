import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, TextInput, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { useBack } from '@/core/navigation/use_back';
import { useColors } from '@/core/theme/theme';
import { Button, Chevron, Screen, Text, TEXT_SIZES, TONES } from '@/kit';

import { CODE_DIGITS, digits } from './login_messages';
import { COUNTRIES, MIN_DIGITS } from './phone_numbers';
import { useCountdown, usePhoneLogin } from './use_phone_login';

const AMBER = TONES.amber;

type PhoneLogin = ReturnType<typeof usePhoneLogin>;

/** Signs a member of the public in by mobile number; the server makes an account for a new number. */
export function PhoneLoginScreen({ onLeave }: { onLeave: () => void }) {
  const login = usePhoneLogin();
  useBack(true, () => (login.step === 'code' ? login.changeNumber() : onLeave()));
  return (
    <Screen title="" onBack={onLeave} style={styles.page}>
      {login.step === 'phone' ? <NumberStep login={login} onBusiness={onLeave} /> : <CodeStep login={login} />}
    </Screen>
  );
}

function NumberStep({ login, onBusiness }: { login: PhoneLogin; onBusiness: () => void }) {
  const t = useT();
  const colors = useColors();
  const [choosing, setChoosing] = useState(false);
  const { country, number } = login;
  const field = { backgroundColor: colors.inputBackground, borderColor: colors.inputBorder };

  return (
    <>
      <Heading title={t('Your number')} text={t('We send you a confirmation code by SMS.')} />
      <View style={styles.row}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${country.name} ${country.prefix}`}
          aria-expanded={choosing}
          onPress={() => setChoosing(!choosing)}
          style={[styles.country, field]}
        >
          <Text style={styles.typed}>{`${country.flag} ${country.prefix}`}</Text>
          <Chevron dir="down" />
        </Pressable>
        <TextInput
          accessibilityLabel={t('Phone number')}
          value={number}
          onChangeText={login.setNumber}
          placeholder="6 90 12 34 56"
          placeholderTextColor={colors.placeholder}
          keyboardType="phone-pad"
          autoComplete="tel-national"
          autoFocus
          maxLength={15}
          onSubmitEditing={() => void login.onSendOtp()}
          style={[styles.number, styles.typed, field, { color: colors.text }]}
        />
      </View>
      {choosing && (
        <View style={[styles.countries, { backgroundColor: colors.surface }]}>
          {COUNTRIES.map((offered) => (
            <Pressable
              key={offered.code}
              accessibilityRole="button"
              onPress={() => {
                login.setCountry(offered);
                setChoosing(false);
              }}
              style={styles.offered}
            >
              <Text variant="large" style={styles.offeredName}>{`${offered.flag}  ${offered.name}`}</Text>
              <Text color={colors.textSecondary}>{offered.prefix}</Text>
            </Pressable>
          ))}
        </View>
      )}
      <Button
        title={t('Send the code')}
        accent={AMBER}
        loading={login.busy}
        disabled={number.length < MIN_DIGITS}
        onPress={() => void login.onSendOtp()}
      />
      <Link label={t('Business account? Sign in with email')} onPress={onBusiness} />
    </>
  );
}

function CodeStep({ login }: { login: PhoneLogin }) {
  const t = useT();
  const colors = useColors();
  const seconds = useCountdown();
  const { code, country, number } = login;
  return (
    <>
      <Heading title={t('Verification')} text={fill(t('Code sent to {0}'), `${country.prefix} ${number}`)} />
      <View style={styles.boxes}>
        {Array.from({ length: CODE_DIGITS }, (_, place) => (
          <View
            key={place}
            style={[
              styles.box,
              {
                backgroundColor: colors.inputBackground,
                borderColor: place === code.length ? AMBER : colors.inputBorder,
              },
            ]}
          >
            <Text variant="figure" weight="bold">
              {code[place] ?? ''}
            </Text>
          </View>
        ))}
        {/* Lies over the boxes unseen, so that a touch on any of them opens the keyboard. */}
        <TextInput
          accessibilityLabel={t('Verification code')}
          value={code}
          onChangeText={(typed) => login.typeCode(digits(typed, CODE_DIGITS))}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          autoFocus
          caretHidden
          editable={!login.busy}
          style={styles.unseen}
        />
      </View>
      <Link
        label={seconds > 0 ? fill(t('Resend in {0}s'), seconds) : t('Resend the code')}
        disabled={seconds > 0 || login.busy}
        onPress={login.resend}
      />
      <Link label={t('Change number')} disabled={login.busy} onPress={login.changeNumber} />
      {login.busy && <ActivityIndicator aria-label={t('Loading')} color={AMBER} />}
    </>
  );
}

function Heading({ title, text }: { title: string; text: string }) {
  const colors = useColors();
  return (
    <View style={styles.heading}>
      <Text accessibilityRole="header" variant="hero" weight="heavy">
        {title}
      </Text>
      <Text variant="large" color={colors.textSecondary} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

function Link({ label, disabled, onPress }: { label: string; disabled?: boolean; onPress: () => void }) {
  const colors = useColors();
  return (
    <Pressable accessibilityRole="button" disabled={disabled} onPress={onPress} style={styles.link}>
      <Text
        variant="large"
        weight="semibold"
        color={disabled ? colors.textSecondary : colors.primary}
        style={styles.linkText}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 440, alignSelf: 'center', gap: 16, paddingTop: 24 },
  heading: { gap: 8, marginBottom: 8 },
  text: { lineHeight: 22 },
  row: { flexDirection: 'row', gap: 10 },
  country: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 12,
    borderWidth: 1,
  },
  typed: { fontSize: TEXT_SIZES.title },
  number: { flex: 1, minWidth: 0, minHeight: 50, paddingHorizontal: 14, borderRadius: 12, borderWidth: 1 },
  countries: { borderRadius: 12, paddingVertical: 4 },
  offered: { minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  offeredName: { flex: 1 },
  boxes: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
  box: {
    flex: 1,
    maxWidth: 52,
    height: 56,
    borderRadius: 12,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  unseen: { ...StyleSheet.absoluteFill, opacity: 0 },
  link: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  linkText: { textAlign: 'center' },
});
