import type { ReactNode } from 'react';
import { inBrowser } from '@/platform/target';

// The selector matches the list, its content and then the cards. The props of a list can style only the
// first two.
const RULE = '.snap-item-center > * > * > * { scroll-snap-align: center !important; }';

/** Makes the cards of a horizontal list snap to its centre. On phones the list does that by itself. */
export function SnapScrollWrapper({ children }: { children: ReactNode }) {
  if (!inBrowser) return children;
  return (
    <div className="snap-item-center">
      <style>{RULE}</style>
      {children}
    </div>
  );
}
