/** An entry in the list of events that the site shows. */
export interface DemoEvent {
  text: string;
  /** A link for the wallet to scan or open. */
  link?: string;
  /** The content of the QR code, if it differs from the link. */
  qrContent?: string;
}

/** A card with buttons on the sample site. Each card shows one way to send requests to the wallet. */
export interface Demo {
  title: string;
  /** The buttons' handlers, by label. The page shows the errors that they throw. */
  buttons: Record<string, () => Promise<void>>;
  /** Called before each rendering of the page, to collect the wallet's responses. */
  refresh?(): Promise<void>;
  /** Called when the sandbox stops or is reset, to close connections. */
  stop?(): void;
}

/** `origin` is the sandbox's. `report` adds an event to the page. */
export type CreateDemo = (origin: string, report: (event: DemoEvent) => void) => Demo;
