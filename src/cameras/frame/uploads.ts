/** Over a poor network a unit needs minutes for a recording. */
const UPLOAD_TAKES = 180_000;

let awaitedUntil = 0;

/** A unit has been asked for a file, which the user will go and look for in the gallery. */
export function expectUpload() {
  awaitedUntil = Date.now() + UPLOAD_TAKES;
}

/** A listing of that moment may lack a file that was asked for. */
export const mayLackUpload = (listedAt: number) => listedAt < awaitedUntil;
