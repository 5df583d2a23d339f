/** The system's back button, in a browser the browser's. */
export interface BackButton {
  /** Who came last is asked first; `press` gives true when it took the press. The function that it gives ends it. */
  subscribe(press: () => boolean): () => void;
}
