import { announce } from '@/kit/pages/placeholder_screen';

export const DiagnosticPickerScreen = announce('Diagnostic case');
