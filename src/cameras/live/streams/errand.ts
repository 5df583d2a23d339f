/** Something under way, whose delays all end with it. */
export class Errand {
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();
  isOver = false;

  after(delay: number, step: () => void) {
    if (this.isOver) return;
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      step();
    }, delay);
    this.timers.add(timer);
  }

  end() {
    this.isOver = true;
    this.timers.forEach(clearTimeout);
    this.timers.clear();
  }
}
