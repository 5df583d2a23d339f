/** The kilometres of one drive, told from the tracker's count of the day, which begins anew at midnight. */
export class TripDistance {
  private km = 0;
  private last: number | undefined;

  /** With what the tracker says now. Its first count is the start: a list of vehicles may be hours old. */
  read(today: number | undefined) {
    if (today) {
      const step = today - (this.last ?? today);
      // A count may be corrected a little downwards; falling farther, it has begun anew.
      this.km = Math.max(0, this.km + (step > -1 ? step : today));
      this.last = today;
    }
    return this.last === undefined ? undefined : this.km;
  }
}
