/** A line of the site's diary. */
export interface DemoEvent {
  text: string;
  /** To be scanned or opened by the wallet. */
  link?: string;
  /** What the scanner takes, where that is not the link. */
  scanned?: string;
}

/** One way in which the sample site talks to the wallet: a card with buttons. */
export interface Demo {
  title: string;
  /** By their labels. What they throw is shown. */
  buttons: Record<string, () => Promise<void>>;
  /** Called before the page is drawn, to collect the wallet's responses. */
  refresh?(): Promise<void>;
  /** Called when the world ends, to close its connections. */
  stop?(): void;
}

/** `origin` is the sandbox's; `tell` adds to the diary. */
export type CreateDemo = (origin: string, tell: (event: DemoEvent) => void) => Demo;
