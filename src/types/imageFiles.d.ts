// Pictures of the app: what their import gives is only to be handed to an image view.
declare module '*.png' {
  const picture: number;
  export default picture;
}
