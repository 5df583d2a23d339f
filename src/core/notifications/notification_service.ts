import { notifications } from '@/platform/notifications';
import type { LocalNotification } from '@/platform/notifications/types';
import { storage } from '@/platform/storage';

import { isRecord, parseJson, text } from '../server/read';
import type { AlarmEvent } from '../socket/socket_events';
import { TONES } from '../theme/tones';
import { AlarmFilter } from './alarm_filter';
import { tellAlarm } from './alarm_notice';
import { presentAlarm } from './alarm_presentation';
import { onNotificationPress, readerData, type NotificationData } from './notification_presses';

export const PREF_NOTIF_SOUND = 'torvane_pref_notif_sound';
export const PREF_NOTIF_VIBRATION = 'torvane_pref_notif_vibration';

const VIBRATION_PATTERN = [300, 500, 200, 500];
const TASK_CHANNEL_ID = 'torvane_tasks';

/** The user can't change a channel's sound or vibration from here, so there is one for each combination. */
const ALARM_CHANNELS = [
  { id: 'torvane_alerts_sv', name: 'Alertes (son + vibration)', sound: true, vibration: true },
  { id: 'torvane_alerts_s', name: 'Alertes (son)', sound: true, vibration: false },
  { id: 'torvane_alerts_v', name: 'Alertes (vibration)', sound: false, vibration: true },
  { id: 'torvane_alerts_q', name: 'Alertes (silencieux)', sound: false, vibration: false },
];

/** Raises the notifications of alarms, tasks and the fleet's connection rate, and reports their presses. */
export class NotificationService {
  private readonly filter = new AlarmFilter();
  private alarmNames = new Map<string, string>();
  private accid = 0;
  /** Counts what has replaced the filter and the names, so that a slower read of the device doesn't undo it. */
  private changes = 0;

  private soundEnabled = true;
  private vibrationEnabled = true;
  private enabled = true;
  private hasChannels = false;
  private hearsPresses = false;
  private shown = 0;
  private onPressCallback: ((data: NotificationData) => void) | undefined;

  get alarmlistKey() {
    return `torvane_alarmlist_${this.accid}`;
  }

  get alarmNamesKey() {
    return `torvane_alarm_names_${this.accid}`;
  }

  /** Readies the phone and takes up what the device keeps for the account. */
  async init(accid = 0) {
    if (accid !== this.accid) {
      this.accid = accid;
      this.alarmNames = new Map();
      this.filter.setAlarmList('');
      this.changes++;
    }
    const [sound, vibration] = await Promise.all([read(PREF_NOTIF_SOUND), read(PREF_NOTIF_VIBRATION)]);
    this.soundEnabled = sound !== 'false';
    this.vibrationEnabled = vibration !== 'false';
    try {
      await this.ensureChannels();
    } catch {
      return;
    }
    await notifications.askPermission().catch(() => false);
    if (!this.hearsPresses) {
      this.hearsPresses = true;
      onNotificationPress((data) => {
        this.onPressCallback?.(data);
        return Boolean(this.onPressCallback && data.screen);
      });
    }
    if (accid === this.accid) await this.takeStored();
  }

  /** There is one press handler; a new one replaces it. */
  onNotificationPress(handler: (data: NotificationData) => void) {
    this.onPressCallback = handler;
  }

  async ensureChannels() {
    for (const channel of ALARM_CHANNELS) {
      const vibrationPattern = channel.vibration ? VIBRATION_PATTERN : undefined;
      await notifications.createChannel({ ...channel, importance: 'high', vibrationPattern });
    }
    this.hasChannels = true;
  }

  /** Empty until the channels exist. */
  getChannelId(sound: boolean, vibration: boolean) {
    const channel = ALARM_CHANNELS.find((one) => one.sound === sound && one.vibration === vibration);
    return (this.hasChannels && channel?.id) || '';
  }

  isSoundEnabled() {
    return this.soundEnabled;
  }

  isVibrationEnabled() {
    return this.vibrationEnabled;
  }

  setSoundEnabled(enabled: boolean) {
    this.soundEnabled = enabled;
    store(PREF_NOTIF_SOUND, String(enabled));
  }

  setVibrationEnabled(enabled: boolean) {
    this.vibrationEnabled = enabled;
    store(PREF_NOTIF_VIBRATION, String(enabled));
  }

  /** The master switch of all notifications. */
  setEnabled(enabled: boolean) {
    this.enabled = enabled;
  }

  /** Takes the alarm codes that notify, joined by commas; none lets every alarm through. */
  setAlarmList(codes: string, keep = true) {
    this.changes++;
    this.filter.setAlarmList(codes);
    if (keep) store(this.alarmlistKey, codes);
  }

  /** Takes the account's own names by alarm code. */
  setAlarmNames(names: Readonly<Record<string, string>>) {
    this.changes++;
    this.alarmNames = new Map(Object.entries(names));
    store(this.alarmNamesKey, JSON.stringify(names));
  }

  /** Starts a connection afresh: no alarm counts as notified, and the filter is the one that the device keeps. */
  reset() {
    this.filter.forgetCooldowns();
    this.filter.setAlarmList('');
    void this.takeStored();
  }

  shouldNotify(event: AlarmEvent) {
    return this.filter.shouldNotify(event);
  }

  async showAlarmNotification(event: AlarmEvent & { vindex?: number }) {
    const channelId = this.alarmChannelId();
    if (!this.enabled || !channelId || !this.shouldNotify(event)) return;
    const { priority, ...alarm } = presentAlarm(event, this.alarmNames);
    const data = {
      screen: 'Alerts',
      alarmType: event.alarmType,
      tag: event.tag,
      vindex: text(event.vindex),
    };
    const importance = priority === 'critical' ? 'high' : priority === 'low' ? 'low' : 'default';
    const isTold = await this.show({ ...alarm, data, channelId, importance });
    // What can't wait the application then says itself.
    if (!isTold && priority === 'critical') {
      tellAlarm(`${alarm.title}: ${alarm.body}`, () => this.onPressCallback?.(data));
    }
  }

  async showTaskNotification(title: string, body: string) {
    if (!this.enabled) return;
    try {
      await notifications.createChannel({
        id: TASK_CHANNEL_ID,
        name: 'Tâches & rappels',
        importance: 'default',
        sound: false,
        vibration: true,
      });
    } catch {
      return;
    }
    await this.show({ title, body, data: { screen: 'Calendar' }, channelId: TASK_CHANNEL_ID, color: '#337dfc' });
  }

  /** Warns that too few of the fleet's vehicles are connected; the rate is in per cent. */
  async showServiceAlertNotification(rate: number, online: number, fleet: number) {
    const channelId = this.alarmChannelId();
    if (!this.enabled || !channelId) return;
    const rounded = Math.round(rate);
    await this.show({
      title: 'Service en alerte',
      body: `Taux de connexion : ${rounded}% (${online}/${fleet} véhicules)`,
      data: { screen: 'ServerMonitoring' },
      channelId,
      color: rounded < 25 ? TONES.red : TONES.orange,
    });
  }

  private alarmChannelId() {
    return this.getChannelId(this.soundEnabled, this.vibrationEnabled);
  }

  private async takeStored() {
    const { changes } = this;
    const [codes, storedNames] = await Promise.all([read(this.alarmlistKey), read(this.alarmNamesKey)]);
    if (changes !== this.changes) return;
    if (codes !== null) this.filter.setAlarmList(codes);
    const names = parseJson(storedNames);
    if (isRecord(names)) for (const [code, name] of Object.entries(names)) this.alarmNames.set(code, text(name));
  }

  /** Gives false where none can be shown. */
  private show(notification: Omit<LocalNotification, 'id'>) {
    const id = `torvane_${Date.now()}_${this.shown++}`;
    const data = { ...notification.data, ...readerData() };
    return notifications.show({ id, ...notification, data }).then(
      () => true,
      () => false,
    );
  }
}

function read(key: string) {
  return storage.get(key).catch(() => null);
}

function store(key: string, value: string) {
  storage.set(key, value).catch(() => undefined);
}

export const notificationService = new NotificationService();
