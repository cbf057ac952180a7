import type { ComponentType, CSSProperties } from 'react';
import { inBrowser } from '@/platform/target';

const wrapper: CSSProperties = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0 };

function stretchParent(element: HTMLDivElement | null): void {
  if (element?.parentElement) element.parentElement.style.flex = '1';
}

/** Makes the page of a tab fill the remaining height in a browser. On phones it does so by itself. */
export function withParentFlexWrapper<Props extends object>(
  Component: ComponentType<Props>,
): ComponentType<Props> {
  if (!inBrowser) return Component;
  return function InFlexWrapper(props: Props) {
    return (
      <div className="listWrapper" style={wrapper} ref={stretchParent}>
        <Component {...props} />
      </div>
    );
  };
}
