import { act, fireEvent, screen } from '@testing-library/react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useDemoServer } from '@/core/testing';
import { settle, show, type } from '@/kit/testing';
import { smsCode } from '@/platform/sms_code/index.fake';

import { LoginScreen } from './login_screen';
import { PhoneLoginScreen } from './phone_login_screen';

const server = useDemoServer();

async function press(name: string) {
  fireEvent.press(screen.getAllByRole('button', { name })[0]!);
  await settle();
}

describe('the sign-in page', () => {
  beforeEach(() => show(<LoginScreen />));

  async function reachCode() {
    await press('Sign in by SMS');
    type('Phone number', '+237 6 900x00 1009');
    await press('Receive SMS code');
  }

  test('sends the name without blanks around it and the password as typed, once', async () => {
    type('Username or email', '   ');
    type('Password', ' pass word ');
    await press('Sign in');
    expect(server.asked('CheckAuth')).toHaveLength(0);

    const release = server.hold('CheckAuth');
    type('Username or email', ' demo ');
    await press('Sign in');
    await press('Sign in');
    release();
    await settle();
    expect(server.asked('CheckAuth').map(({ params }) => [params.auth_u, params.auth_p])).toEqual([
      ['demo', ' pass word '],
    ]);
    await press('Identifiant ou mot de passe incorrect');
    expect(screen.queryByText('Identifiant ou mot de passe incorrect')).toBeNull();
  });

  test('asks for a code with nine digits and no prefix, and signs in by the message that brings it', async () => {
    await reachCode();
    expect(server.asked('OTPRequest')[0]?.params).toMatchObject({ phone: '690000100', hash: smsCode.hash });
    act(() => smsCode.receive('Torvane: 1234567 is your code'));
    await settle();
    expect(screen.getByLabelText('Verification code').props.value).toBe('123456');
    expect(server.asked('OTPVerify').map(({ params }) => params.code)).toEqual(['123456']);
  });

  test('a code belongs to the number that it was sent to, whatever is typed meanwhile', async () => {
    const release = server.hold('OTPRequest');
    await reachCode();
    type('Phone number', '699999999');
    release();
    await settle();
    expect(screen.getByText('Code sent to 690000100')).toBeTruthy();
  });

  test('a code typed by hand waits for the button', async () => {
    await reachCode();
    type('Verification code', '65a4321');
    await settle();
    expect(server.asked('OTPVerify')).toHaveLength(0);
    await press('Verify');
    expect(server.asked('OTPVerify')[0]?.params.code).toBe('654321');
  });

  test.each([
    [{ success: false, message: 'PHONE_NOT_FOUND' }, 'Number not registered'],
    [{ success: false, message: 'RATE_LIMITED' }, 'Too many requests, try again in a few minutes'],
    [{ success: false, message: 'Line is down' }, 'Line is down'],
    [{ success: false }, 'Failed to send SMS'],
  ])('says why no code was sent: %j', async (reply, message) => {
    server.reply('OTPRequest', reply);
    await reachCode();
    expect(screen.getByText(message)).toBeTruthy();
    expect(screen.getByLabelText('Phone number')).toBeTruthy();
  });
});

describe('signing in by phone as a member of the public', () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});

  beforeEach(async () => {
    alert.mockClear();
    await show(<PhoneLoginScreen onLeave={() => {}} />);
  });

  test('eight characters may still be too few digits', async () => {
    type('Phone number', '69 00 01');
    await press('Send the code');
    expect(alert).toHaveBeenCalledWith('Invalid number', expect.any(String));
    expect(server.asked('OTPRequest')).toHaveLength(0);
  });

  test('the sixth digit sends the code; a refusal and a lost connection are told apart', async () => {
    await press('Cameroun +237');
    fireEvent.press(screen.getByText(/France/));
    type('Phone number', '+33 6 12 34 56 78');
    await press('Send the code');
    expect(server.asked('OTPRequest')[0]?.params).toMatchObject({ phone: '33612345678', country: 'FR', scope: 'taxi' });

    server.reply('OTPVerify', { success: false, msg: 'invalid_code' });
    type('Verification code', '999999');
    await settle();
    expect(alert).toHaveBeenLastCalledWith('Incorrect code', 'Check the received code.');
    expect(screen.getByLabelText('Verification code').props.value).toBe('');

    server.reply('OTPVerify', 'Bad gateway', 502);
    type('Verification code', '123456');
    await settle();
    expect(alert).toHaveBeenLastCalledWith('Connection error', 'Cannot contact server.');

    // The server may have taken the code all the same, and it works once.
    server.reply('OTPVerify', { success: false, msg: 'no_code_requested' });
    type('Verification code', '123456');
    await settle();
    expect(alert).toHaveBeenLastCalledWith('Error', 'Code expired. Request a new one.');
  });
});
