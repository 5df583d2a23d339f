/** Asks to use the camera, unless it is known: for pages that film. */
export type AskCameraPermission = () => Promise<boolean>;
