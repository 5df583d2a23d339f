import { notifications } from '@/platform/notifications/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { readAlarm } from '../socket/socket_events';
import { onNotificationPress } from './notification_presses';
import { NotificationService } from './notification_service';

const alarm = (alarmType: string | number, changes: object = {}) => ({
  ...readAlarm(['ALARM', String(alarmType), 'Truck']),
  ...changes,
});
const last = () => notifications.shown.at(-1);

let service: NotificationService;

beforeEach(async () => {
  jest.useFakeTimers();
  notifications.shown = [];
  notifications.failing = false;
  storage.reset();
  service = new NotificationService();
  await service.init(56);
});
afterEach(() => {
  jest.useRealTimers();
});

async function notifies(event: ReturnType<typeof alarm>) {
  const before = notifications.shown.length;
  await service.showAlarmNotification(event);
  return notifications.shown.length > before;
}

test('only chosen alarms notify; codes are compared whole', async () => {
  service.setAlarmList('301, 302');
  expect([await notifies(alarm(301)), await notifies(alarm(3011)), await notifies(alarm(30))]).toEqual([
    true,
    false,
    false,
  ]);
  service.setAlarmList(' ');
  expect(await notifies(alarm(3011))).toBe(true);
});

test.each([
  ['critical', 300, 0],
  ['high', 301, 120_000],
  ['normal', 302, 300_000],
  ['low', 204, 900_000],
  ['unknown', 4321, 300_000],
])('a %s alarm is quiet for its time, for that vehicle', async (_, code, cooldown) => {
  expect(await notifies(alarm(code))).toBe(true);
  expect(await notifies(alarm(code, { tag: 'Van' }))).toBe(true);
  jest.advanceTimersByTime(Math.max(cooldown - 1, 0));
  expect(await notifies(alarm(code))).toBe(cooldown === 0);
  jest.advanceTimersByTime(1);
  expect(await notifies(alarm(code))).toBe(true);
});

test('a clock that is put back silences no alarm', async () => {
  await notifies(alarm(301));
  jest.setSystemTime(Date.now() - 3 * 3_600_000);
  expect(await notifies(alarm(301))).toBe(true);
  expect(await notifies(alarm(301))).toBe(false);
});

test('an alarm shows what is known of it', async () => {
  service.setAlarmNames({ 1999: 'Depot left' });
  await service.showAlarmNotification(
    alarm(301, {
      date: '2024-05-01 14:07:09',
      speed: 85.6,
      maxsp: 80,
      driver: 'Ann',
      zone: 'z'.repeat(70),
      vindex: 12,
    }),
  );
  expect(last()).toMatchObject({
    title: 'Truck',
    subtitle: 'z'.repeat(60),
    body: 'Excès de vitesse • 14:07 • 86 km/h (max 80) • 👤 Ann',
    data: { screen: 'Alerts', alarmType: '301', tag: 'Truck', vindex: '12' },
    channelId: 'torvane_alerts_sv',
    color: '#eb2c00',
    importance: 'default',
  });
  await service.showAlarmNotification(alarm(1999, { tag: '', speed: 50, location: 'Road' }));
  expect(last()).toMatchObject({
    title: 'Alerte véhicule',
    subtitle: 'Road',
    body: 'Depot left • 50 km/h',
    data: { vindex: '' },
    color: '#3b82f6',
  });
});

test('the preferences pick the channel and stay on the device', async () => {
  service.setSoundEnabled(false);
  await service.showServiceAlertNotification(24.4, 11, 45);
  expect(last()).toMatchObject({
    body: 'Taux de connexion : 24% (11/45 véhicules)',
    channelId: 'torvane_alerts_v',
    color: '#ef4444',
  });
  const next = new NotificationService();
  await next.init(56);
  expect([next.isSoundEnabled(), next.isVibrationEnabled()]).toEqual([false, true]);
  expect(notifications.channels.get('torvane_alerts_v')).toMatchObject({ sound: false, vibration: true });
});

test('another account has its own filter and names; an account that returns finds what it had', async () => {
  service.setAlarmList('301');
  service.setAlarmNames({ 301: 'x', 1999: 'Depot left' });
  await service.init(789);
  await service.showAlarmNotification(alarm(1999));
  expect(last()?.body).toBe('Alerte #1999');
  await service.init(56);
  expect(await notifies(alarm(1998))).toBe(false);
  service.setAlarmList('');
  service.reset();
  await service.showAlarmNotification(alarm(1999));
  expect(last()?.body).toBe('Depot left');
});

test('a press is handed over once, also one that came before anybody was ready for it', async () => {
  notifications.press({ screen: 'Alerts' });
  const started = new NotificationService();
  const pressed = jest.fn();
  const starting = started.init(0);
  started.onNotificationPress(pressed);
  await starting;
  await started.init(56);
  expect(pressed.mock.calls).toEqual([[{ screen: 'Alerts' }]]);

  // What is another's business waits for that one.
  notifications.press({ type: 'CHAT' });
  const chat = jest.fn(() => true);
  onNotificationPress(chat)();
  onNotificationPress(chat)();
  expect(chat.mock.calls).toEqual([[{ type: 'CHAT' }]]);
});

test('a phone that fails to notify or to store disturbs nobody', async () => {
  storage.failing = true;
  notifications.failing = true;
  const broken = new NotificationService();
  await broken.init(56);
  broken.setAlarmList('301');
  await broken.showAlarmNotification(alarm(301));
  await broken.showTaskNotification('Oil', 'Truck');
  await service.showAlarmNotification(alarm(301));
  expect(notifications.shown).toEqual([]);
});
