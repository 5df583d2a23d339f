export const OrientationModule = {
  locked: false,
  unlock: () => void (OrientationModule.locked = false),
  lockPortrait: () => void (OrientationModule.locked = true),
};
