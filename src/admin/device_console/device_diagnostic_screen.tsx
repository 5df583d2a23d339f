import { announce } from '@/kit/pages/placeholder_screen';

export const DeviceDiagnosticScreen = announce('Diagnostic');
