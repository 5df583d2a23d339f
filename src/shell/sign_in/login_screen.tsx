import { useRef, useState } from 'react';
import {
  ImageBackground,
  KeyboardAvoidingView,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
  type TextInput,
} from 'react-native';

import background from '@/assets/images/splash-bg.jpg';
import { config } from '@/config';
import { isPatrovaBuild } from '@/core/build_flavor';
import { fill, useT } from '@/core/i18n';
import { useBack } from '@/core/navigation/use_back';
import { Icon } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { TONES } from '@/core/theme/tones';
import { useInsets } from '@/kit/frame/window_insets';
import { InnerText, Text } from '@/kit/look/text';

import { Logo } from '../start/logo';
import { CODE_DIGITS, digits, PHONE_PREFIX, phoneDigits } from './login_messages';
import { ACCENT, ErrorBox, Field, MainButton, Separator, SideButton } from './login_parts';
import { useLogin } from './use_login';

type Login = ReturnType<typeof useLogin>;

/** Signs a user in by password, or by a registered mobile number and a code sent to it. */
export function LoginScreen() {
  const t = useT();
  const login = useLogin();
  const insets = useInsets();
  const { mode, fields } = login;
  useBack(mode !== 'credentials', () => login.switchTo(mode === 'otp' ? 'phone' : 'credentials'));
  const action = { credentials: 'Sign in', phone: 'Receive SMS code', otp: 'Verify' }[mode];

  return (
    <ImageBackground source={background} resizeMode="cover" style={styles.picture} imageStyle={styles.cover}>
      <KeyboardAvoidingView behavior="padding" style={styles.veil}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.page, { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 16 }]}
        >
          <View style={styles.column}>
            <Heading />
            {mode === 'phone' && (
              <Text variant="large" style={styles.line}>
                {t('Enter your phone number')}
              </Text>
            )}
            {mode === 'otp' && (
              <Text variant="large" style={styles.line}>
                {fill(t('Code sent to {0}'), fields.phone)}
              </Text>
            )}
            {!!login.error && <ErrorBox message={login.error} hint={t('Close')} onPress={login.clearErrors} />}

            {mode === 'credentials' && <Credentials login={login} />}
            {mode === 'phone' && <Phone login={login} />}
            {mode === 'otp' && <Code login={login} />}
            <MainButton label={t(action)} ready={login.ready} busy={login.busy} onPress={login.submit} />

            <Separator label={t('Or')} />
            <OtherWay login={login} />
          </View>
          <Text variant="caption" style={styles.footer}>{`© ${new Date().getFullYear()} ${config.companyName}`}</Text>
        </ScrollView>
      </KeyboardAvoidingView>
    </ImageBackground>
  );
}

function Heading() {
  const t = useT();
  if (!isPatrovaBuild()) {
    return (
      <View style={styles.heading}>
        <Logo />
      </View>
    );
  }
  return (
    <View style={styles.heading}>
      <Icon glyph="guardprotectionsecurityshield" size={64} color={TONES.white} />
      <Text accessibilityRole="header" variant="hero" weight="heavy" tone="white" style={styles.product}>
        Patrova
      </Text>
      <Text variant="small" style={styles.maker}>
        by Torvane
      </Text>
      <Text variant="large" style={styles.line}>
        {t('Sign in with your guard account')}
      </Text>
    </View>
  );
}

function Credentials({ login }: { login: Login }) {
  const t = useT();
  const password = useRef<TextInput>(null);
  const [shown, setShown] = useState(false);
  return (
    <>
      <Field
        label={t('Username or email')}
        value={login.fields.username}
        onChangeText={(username) => login.type({ username })}
        placeholder="name@example.com"
        keyboardType="email-address"
        autoComplete="username"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => password.current?.focus()}
      />
      <Field
        ref={password}
        label={t('Password')}
        value={login.fields.password}
        onChangeText={(typed) => login.type({ password: typed })}
        placeholder={t('Your password')}
        secureTextEntry={!shown}
        autoComplete="current-password"
        returnKeyType="done"
        onSubmitEditing={login.submit}
        after={
          <Pressable
            accessibilityRole="switch"
            accessibilityLabel={t('Show password')}
            aria-checked={shown}
            onPress={() => setShown(!shown)}
            style={styles.eye}
          >
            <Icon glyph="eyes" size={20} color={shown ? ACCENT : '#cbd5e1'} />
          </Pressable>
        }
      />
    </>
  );
}

function Phone({ login }: { login: Login }) {
  const t = useT();
  return (
    <Field
      label={t('Phone number')}
      value={login.fields.phone}
      onChangeText={(typed) => login.type({ phone: phoneDigits(typed) })}
      placeholder="6XX XXX XXX"
      keyboardType="phone-pad"
      autoComplete="tel-national"
      autoFocus
      returnKeyType="done"
      onSubmitEditing={login.submit}
      before={
        <Text variant="title" tone="white" style={styles.prefix}>
          {PHONE_PREFIX}
        </Text>
      }
    />
  );
}

function Code({ login }: { login: Login }) {
  const t = useT();
  return (
    <>
      <Field
        label={t('Verification code')}
        value={login.fields.code}
        onChangeText={(typed) => login.change({ code: digits(typed, CODE_DIGITS) })}
        placeholder="------"
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        returnKeyType="done"
        onSubmitEditing={login.submit}
        inputStyle={styles.code}
      />
      <Pressable accessibilityRole="button" onPress={login.resend} style={styles.link}>
        <Text weight="semibold" style={styles.linkText}>
          {login.sending ? `${t('Sending')}...` : t('Resend code')}
        </Text>
      </Pressable>
    </>
  );
}

function OtherWay({ login }: { login: Login }) {
  const t = useT();
  if (login.mode !== 'credentials') {
    return <SideButton label={t('Username and password')} onPress={() => login.switchTo('credentials')} />;
  }
  const byPhone = () => login.switchTo('phone');
  return (
    <>
      <SideButton label={t('Sign in by SMS')} glyph="send_sms" onPress={byPhone} />
      <Pressable accessibilityRole="button" onPress={byPhone} style={styles.link}>
        <Text style={styles.hint}>
          {`${t('Forgot password?')} `}
          <InnerText variant="body" weight="semibold" style={styles.linkText}>
            {t('Sign in by SMS')}
          </InnerText>
        </Text>
      </Pressable>
    </>
  );
}

const styles = StyleSheet.create({
  cover: { width: '100%', height: '100%' },
  picture: { flex: 1, backgroundColor: '#0b1730' },
  veil: { flex: 1, backgroundColor: '#020617a6' },
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24 },
  column: { width: '100%', maxWidth: 400, flexGrow: 1, justifyContent: 'center' },
  heading: { alignItems: 'center', marginBottom: 28 },
  product: { marginTop: 8 },
  maker: { color: '#cbd5e1', marginBottom: 8 },
  line: { color: '#e2e8f0', textAlign: 'center', marginBottom: 16 },
  eye: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  prefix: { paddingHorizontal: 14, paddingVertical: 12, borderRightWidth: 1, borderColor: '#ffffff40' },
  code: { fontSize: TEXT_SIZES.figure, letterSpacing: 8, textAlign: 'center' },
  link: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  linkText: { color: ACCENT },
  hint: { color: '#e2e8f0', textAlign: 'center' },
  footer: { color: '#94a3b8', marginTop: 20 },
});
