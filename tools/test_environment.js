/**
 * Every unit test begins at the same moment: the demonstration's data move with the calendar, so that a test could pass
 * today and fail tomorrow. To try another day, "TEST_DAY=2027-01-31 npx jest".
 */
const PhoneEnvironment = require('@react-native/jest-preset/jest/react-native-env');

/**
 * On a busy machine Node 20 now and then forgets a waiting immediate until the next one is made. The runner waits for one
 * after each file, and so waited for ever, with a worker at full speed.
 */
setInterval(() => setImmediate(() => {}), 1000).unref();

const BEGINS = Date.parse(`${process.env.TEST_DAY ?? '2027-01-13'}T10:30:00+01:00`);

module.exports = class extends PhoneEnvironment {
  constructor(...given) {
    super(...given);
    const ahead = BEGINS - Date.now();
    const now = () => Date.now() + ahead;

    this.global.Date = class extends this.global.Date {
      constructor(...moment) {
        super(...(moment.length ? moment : [now()]));
      }
      static now = now;
    };

    const timers = this.fakeTimersModern;
    const useFakeTimers = timers.useFakeTimers.bind(timers);
    timers.useFakeTimers = (settings) => useFakeTimers({ now: now(), ...settings });
  }
};
