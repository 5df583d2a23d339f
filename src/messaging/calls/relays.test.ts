import { Relays } from './relays';

test('an address that a browser refuses does not keep a call from the others', () => {
  const relays = new Relays();
  const login = { username: 'u', credential: 'c' };
  relays.take({ urls: 'stun:a' });
  expect(relays.servers).toHaveLength(1);
  relays.take([
    { urls: ['turn:relay.example:3478?transport=udp', 'https://relay.example'], ...login },
    { urls: ['turn:no-login.example', 'stun:relay.example'] },
    ...[{ urls: 'turn:none.example' }, { url: 'stun:old.example' }, null],
  ]);
  expect(relays.servers).toEqual([
    { urls: ['turn:relay.example:3478?transport=udp'], ...login },
    { urls: ['stun:relay.example'] },
  ]);
});
