/** The address of a packaged program. */
declare module '*.wasm' {
  const program: string & { uri?: string };
  export default program;
}
