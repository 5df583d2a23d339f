/*
 * Answers the camera question with a flag that a test can switch.
 */
import type { AskCameraPermission } from './types';

export const camera = { allowed: true };

export const askCameraPermission: AskCameraPermission = async () => camera.allowed;
