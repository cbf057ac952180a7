import type { ComponentType, CSSProperties } from 'react';
import { inBrowser } from '@/platform/target';

const wrapper: CSSProperties = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0 };

function stretchParent(element: HTMLDivElement | null): void {
  if (element?.parentElement) element.parentElement.style.flex = '1';
}

/** Makes a tab's page take up all remaining height. On phones it does so by itself. */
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
