// Font files, imported by the browser build, are their addresses.
declare module '*.woff2' {
  const address: string;
  export default address;
}

declare module '*.ttf' {
  const address: string;
  export default address;
}
