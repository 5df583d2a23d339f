export const KeepAwake = {
  awake: false,
  activate: () => void (KeepAwake.awake = true),
  deactivate: () => void (KeepAwake.awake = false),
};
