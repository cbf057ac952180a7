import type { FlashListRef } from '@shopify/flash-list';
import {
  type Ref,
  useCallback,
  useDeferredValue,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Caption } from '@/components/UI/Caption';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { SearchBar } from '@/components/UI/SearchBar';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { getErrorMessage } from '@/lib/errors';
import { type InviteContact, readContacts } from '@/platform/device/contacts';
import { W_HEIGHT_NO_STATUS_BAR } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { compose } from '@/platform/links/compose';
import { toast } from '@/services/feedback/toast';
import { TOLVANE_SHORT_URL } from '@/services/networks/endpoints';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ContactItem } from './ContactItem';
import { contactSearch, messageNumberOf } from './contacts';
import { getInvitedContactsIDs, setInvitedContactId } from './invitedContacts';
import { ShareButtons } from './ShareButtons';

const CLOSE_DELAY_MS = 500;

/**
 * The sheet opens as soon as it is mounted. The user must have granted the permission to read
 * contacts.
 */
export function InviteFriendsModal({ onClosed }: { onClosed(): void }) {
  const translate = useTranslation();
  const [isOpen, setOpen] = useState(true);
  const [query, setQuery] = useState('');
  const list = useRef<FlashListRef<InviteContact>>(null);
  const search = (text: string) => {
    setQuery(text);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  };
  const close = () => setOpen(false);
  const title = translate('buttons.inviteFriends');
  const invitation = `${translate('descriptions.invitationText')} ${TOLVANE_SHORT_URL}`;

  const invite = useEvent(async (contact: InviteContact) => {
    try {
      await compose.textMessage(messageNumberOf(contact), invitation);
      await setInvitedContactId(contact.id);
      setTimeout(close, CLOSE_DELAY_MS);
    } catch (error) {
      toast.error(getErrorMessage(error));
    }
  });

  return (
    <Sheet
      isOpen={isOpen}
      onClose={close}
      onClosed={onClosed}
      label={title}
      height={W_HEIGHT_NO_STATUS_BAR}
      withoutScrollView
      header={
        <>
          <SheetHeader title={title} onClose={close} />
          <View style={styles.header}>
            <ShareButtons invitation={invitation} />
            <Caption>{translate('titles.yourContacts')}</Caption>
            <SearchBar light onSearch={search} />
          </View>
        </>
      }
    >
      <Contacts ref={list} query={query} onInvite={invite} />
    </Sheet>
  );
}

function useContacts() {
  const [loaded, setLoaded] = useState<{ contacts: InviteContact[]; invited: Set<string> }>();
  useEffect(() => {
    Promise.all([readContacts(), getInvitedContactsIDs()]).then(
      ([contacts, ids]) => setLoaded({ contacts, invited: new Set(ids) }),
      (error) => {
        debug.error(`Error while loading contacts list: ${getErrorMessage(error)}`);
        setLoaded({ contacts: [], invited: new Set() });
      },
    );
  }, []);
  return loaded;
}

const keyOf = ({ id }: InviteContact) => `ContactItem-${id}`;

interface ContactsProps {
  ref: Ref<FlashListRef<InviteContact>>;
  query: string;
  onInvite(contact: InviteContact): void;
}

function Contacts({ ref, query, onInvite }: ContactsProps) {
  const translate = useTranslation();
  const { contacts, invited } = useContacts() ?? {};
  const search = useMemo(() => contactSearch(contacts ?? []), [contacts]);
  // The typed letters are rendered first, and the list follows.
  const deferredQuery = useDeferredValue(query);
  const shownContacts = useMemo(() => search(deferredQuery), [search, deferredQuery]);
  const renderItem = useCallback(
    ({ item }: { item: InviteContact }) => (
      <ContactItem
        item={item}
        isInvited={Boolean(invited?.has(item.id))}
        onPressHandler={onInvite}
      />
    ),
    [invited, onInvite],
  );

  if (!contacts)
    return <ActivityIndicator size="large" color={Colors.black} style={styles.empty} />;
  return (
    <SheetList
      ref={ref}
      data={shownContacts}
      renderItem={renderItem}
      keyExtractor={keyOf}
      maintainVisibleContentPosition={noScrollAnchoring}
      contentContainerStyle={styles.list}
      keyboardShouldPersistTaps="handled"
      ListEmptyComponent={
        <Text style={[styles.empty, styles.nobody]}>{translate('invitations.noContacts')}</Text>
      }
      testID="InviteFriends-List"
    />
  );
}

const styles = StyleSheet.create({
  header: { gap: 8, paddingHorizontal: MetricsSizes.medium, paddingVertical: MetricsSizes.tiny },
  list: { paddingBottom: layoutHelper.getSafeAreaBottomMargin() },
  empty: { marginTop: MetricsSizes.extraHuge },
  nobody: { fontSize: FontSize.regular, textAlign: 'center', color: Colors.grey },
});
