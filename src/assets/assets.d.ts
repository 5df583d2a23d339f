/** A bundled file as the components for pictures and fonts take it. */
declare module '*.jpg' {
  const file: number;
  export default file;
}
declare module '*.ttf' {
  const file: number;
  export default file;
}
declare module '*.wav' {
  const file: number;
  export default file;
}
