import type { ReactNode } from 'react';
import { inBrowser } from '@/platform/target';

// The list's own element, its content and then the cards: styles of a list reach only the first two.
const RULE = '.snap-item-center > * > * > * { scroll-snap-align: center !important; }';

/** Lets the cards of a sideways list come to rest in its middle; phones do that by themselves. */
export function SnapScrollWrapper({ children }: { children: ReactNode }) {
  if (!inBrowser) return children;
  return (
    <div className="snap-item-center">
      <style>{RULE}</style>
      {children}
    </div>
  );
}
