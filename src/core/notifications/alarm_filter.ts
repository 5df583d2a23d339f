import { integer } from '../server/read';
import type { AlarmEvent } from '../socket/socket_events';
import { msSince } from '../time/since';
import { getAlarmTypeByCode } from './alarm_types';

const COOLDOWNS = { critical: 0, high: 120_000, normal: 300_000, low: 900_000 };

/** How long the same alarm of the same vehicle stays quiet after it notified, in milliseconds. */
export function getCooldown(alarmType: string) {
  return COOLDOWNS[getAlarmTypeByCode(integer(alarmType))?.priority ?? 'normal'];
}

/** Which alarms notify: those that the account chose, and each only so often. */
export class AlarmFilter {
  /** Empty for every alarm. */
  private chosen = new Set<string>();
  /** Alarm code and vehicle to the time of their last notification. */
  private readonly lastNotified = new Map<string, number>();

  /** Takes alarm codes joined by commas; an empty text lets every alarm through. */
  setAlarmList(codes: string) {
    this.chosen = new Set(codes.trim() ? codes.split(',').map((code) => code.trim()) : []);
  }

  forgetCooldowns() {
    this.lastNotified.clear();
  }

  shouldNotify({ alarmType, tag }: Pick<AlarmEvent, 'alarmType' | 'tag'>) {
    if (this.chosen.size && !this.chosen.has(alarmType)) return false;
    const cooldown = getCooldown(alarmType);
    if (!cooldown) return true;
    const key = `${alarmType}_${tag}`;
    if (msSince(this.lastNotified.get(key) ?? -Infinity) < cooldown) return false;
    this.lastNotified.set(key, Date.now());
    if (this.lastNotified.size > 500) {
      for (const [old, time] of this.lastNotified) {
        if (msSince(time) > COOLDOWNS.low) this.lastNotified.delete(old);
      }
    }
    return true;
  }
}
