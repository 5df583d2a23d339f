export interface FormFile {
  uri: string;
  name: string;
  /** Its media type. */
  type: string;
}
