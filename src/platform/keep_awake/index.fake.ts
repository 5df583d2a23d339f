const holders = new Set<string>();

export const KeepAwake = {
  get awake() {
    return holders.size > 0;
  },
  activate: (holder = 'drive') => void holders.add(holder),
  deactivate: (holder = 'drive') => void holders.delete(holder),
};
