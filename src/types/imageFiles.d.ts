// The import of an image file gives a number that only image views understand.
declare module '*.png' {
  const image: number;
  export default image;
}
