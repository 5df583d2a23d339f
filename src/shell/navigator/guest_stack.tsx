import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect } from 'react';

import { openRequestedRoute } from '../open_route';
import type { GuestRoutes } from '../routes';
import { LoginScreen } from '../sign_in/login_screen';
import { lazyScreen } from './lazy_screen';

const Stack = createNativeStackNavigator<GuestRoutes>();

const PhoneLogin = lazyScreen({
  load: () => import('../sign_in/phone_login_screen').then((module) => module.PhoneLoginScreen),
});

export function GuestStack() {
  useEffect(() => openRequestedRoute(false), []);
  return (
    <Stack.Navigator initialRouteName="Login" screenOptions={{ headerShown: false, animation: 'fade' }}>
      <Stack.Screen name="Login" component={LoginScreen} />
      <Stack.Screen name="PhoneLogin" component={PhoneLogin} />
    </Stack.Navigator>
  );
}
