import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react-native';

import { navigationRef } from '@/core/navigation/navigation';
import { signedIn, useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import { OrganizerMenuScreen } from './organizer_menu_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();

async function open(user = 'demo') {
  const { accid, subid } = await server.signIn(user);
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid) });
  await show(
    <SignedIn>
      <NavigationContainer ref={navigationRef}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="OrganizerMenu" component={OrganizerMenuScreen} />
          <Stack.Screen name="OrganizerActivities">{() => null}</Stack.Screen>
          <Stack.Screen name="PerformanceBonus">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </SignedIn>,
  );
}

const administers = () => screen.queryByText('Team Roles') !== null;

test('who administers is the server’s word; until it comes, the main user does', async () => {
  for (const [user, before, after] of [
    ['demo', true, true],
    ['assistant', false, false],
    ['dispatcher', false, true],
  ] as const) {
    const release = server.hold('ActivitiesFeedback/access');
    await open(user);
    expect([user, administers()]).toEqual([user, before]);
    release();
    await wait(500);
    expect([user, administers()]).toEqual([user, after]);
    screen.unmount();
  }
  server.reply('ActivitiesFeedback/access', { rows: [] });
  await open();
  await wait(500);
  expect(administers()).toBe(false);
});

test('what is unread is the server’s total, and never 0 because nothing could be read', async () => {
  const row = (id: number, totalnew: number) => ({ id, totalnew });
  for (const [rows, shown] of [
    [[row(-1, 120), row(0, 3)], '99+'],
    [[row(-1, 0), row(7, 3)], 'All caught up'],
    [[row(0, 2), row(7, 3)], '5'],
  ] as const) {
    server.reply('Employees', { rows });
    await open();
    await wait(500);
    expect(screen.getByText(shown)).toBeTruthy();
    screen.unmount();
  }
  server.reply('Employees', 'Server error', 500);
  await open();
  await wait(20_000);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  await press(/Cannot contact server/);
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'OrganizerActivities', params: { onlyNew: true } });
});

test('a sub-user is led to his own bonus, the main user to that of the team', async () => {
  for (const [user, params] of [
    ['assistant', { mode: 'self', employeeId: 7 }],
    ['demo', { mode: 'team' }],
  ] as const) {
    await open(user);
    await press(/^Performance Bonus/);
    expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'PerformanceBonus', params });
    screen.unmount();
  }
});
