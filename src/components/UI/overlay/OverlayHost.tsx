import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import {
  createContext,
  memo,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { CoveredContext } from '@/hooks/useReceivesKeyPresses';
import { type Observable, observable } from '@/lib/observable';
import { inBrowser } from '@/platform/target';

/** The content of a layer. It is observable, so that a change renders only this layer and not the host. */
type Content = Observable<ReactNode>;

interface Layer {
  id: number;
  content: Content;
  isModal: boolean;
  isInFront: boolean;
}

/** Adds a layer, and returns the function that removes it. */
type AddLayer = (layer: Omit<Layer, 'id'>) => () => void;

const HostContext = createContext<AddLayer | null>(null);
let lastId = 0;

/**
 * Renders the layers of `Portal` above its children. The host at the root is for dialogs and toasts.
 * Another one around the navigator is for sheets and menus, which need the store.
 */
export function OverlayHost({ children }: { children: ReactNode }) {
  const isHostCovered = useContext(CoveredContext);
  const [layers, setLayers] = useState<readonly Layer[]>([]);
  const addLayer = useMemo<AddLayer>(
    () => (added) => {
      lastId += 1;
      const layer = { ...added, id: lastId };
      setLayers((others) => [...others, layer]);
      return () => setLayers((others) => others.filter((other) => other !== layer));
    },
    [],
  );

  const ordered = [
    ...layers.filter(({ isInFront }) => !isInFront),
    ...layers.filter(({ isInFront }) => isInFront),
  ];
  const topModalIndex = ordered.map(({ isModal }) => isModal).lastIndexOf(true);
  return (
    <HostContext value={addLayer}>
      <View style={styles.host}>
        <Coverable isCovered={topModalIndex >= 0} isHostCovered={isHostCovered} style={styles.page}>
          {children}
        </Coverable>
        {ordered.map(({ id, content }, index) => (
          <Coverable
            key={id}
            isCovered={index < topModalIndex}
            isHostCovered={isHostCovered}
            style={styles.layer}
          >
            <LayerContent content={content} />
          </Coverable>
        ))}
      </View>
    </HostContext>
  );
}

interface CoverableProps {
  isCovered: boolean;
  /** Whether the whole host is covered by a layer of an outer host. */
  isHostCovered: boolean;
  style: object;
  children: ReactNode;
}

/** Content that can neither be pressed, nor focused, nor read aloud while it is covered. */
function Coverable({ isCovered, isHostCovered, style, children }: CoverableProps) {
  const inertProps = inBrowser ? { inert: isCovered } : { 'aria-hidden': isCovered };
  return (
    <CoveredContext value={isCovered || isHostCovered}>
      <View style={style} {...inertProps}>
        {children}
      </View>
    </CoveredContext>
  );
}

const LayerContent = memo(function LayerContent({ content }: { content: Content }) {
  return useSyncExternalStore(content.subscribe, content.get, content.get);
});

interface PortalProps {
  children: ReactNode;
  /** Disables everything beneath the layer. */
  isModal?: boolean;
  /** Keeps the layer above layers that are added later. */
  isInFront?: boolean;
}

/**
 * Renders its children in a layer of the nearest `OverlayHost`, with the React contexts of that host. Of
 * the contexts around the portal they get only navigation and route, so `useNavigation`, `useRoute` and
 * `useIsFocused` refer to the screen that contains the portal.
 */
export function Portal({ children, isModal = false, isInFront = false }: PortalProps) {
  const addLayer = useContext(HostContext);
  if (!addLayer) throw new Error('A Portal must be rendered inside an OverlayHost.');
  const navigation = useContext(NavigationContext);
  const route = useContext(NavigationRouteContext);
  const [content] = useState(() => observable<ReactNode>(null));

  useLayoutEffect(() => {
    content.set(
      <NavigationContext value={navigation}>
        <NavigationRouteContext value={route}>{children}</NavigationRouteContext>
      </NavigationContext>,
    );
  }, [content, children, navigation, route]);
  useLayoutEffect(
    () => addLayer({ content, isModal, isInFront }),
    [addLayer, content, isModal, isInFront],
  );
  return null;
}

const styles = StyleSheet.create({
  host: { flex: 1 },
  page: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
});
