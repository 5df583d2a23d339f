/**
 * Makes a PDF file of a complete page, A4, which reaches nothing of the application. Gives its address, in a folder that
 * the phone may empty. In a browser the print window takes the page instead, where it can be saved: then there is no file
 * to give.
 */
export type MakePdf = (html: string) => Promise<string | undefined>;
