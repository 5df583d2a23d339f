import type { FormFile } from '../form_file/types';

/**
 * Lets the user choose one photo of those that he has; undefined when he leaves without. Fails where that photo cannot
 * be read.
 */
export type PickPhoto = () => Promise<FormFile | undefined>;
