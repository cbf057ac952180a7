export interface InviteContact {
  id: string;
  givenName?: string;
  middleName?: string;
  familyName?: string;
  /** The first phone number, as it is stored. */
  number?: string;
  /** The URL of a thumbnail. */
  image?: string;
}

/** Returns all contacts of the phone. The app must have the permission. Not tried on a device. */
export async function readContacts(): Promise<InviteContact[]> {
  const { Contact, ContactField, ContactsSortOrder } = await import('expo-contacts');
  const { GIVEN_NAME, MIDDLE_NAME, FAMILY_NAME, PHONES, THUMBNAIL } = ContactField;
  const contacts = await Contact.getAllDetails(
    [GIVEN_NAME, MIDDLE_NAME, FAMILY_NAME, PHONES, THUMBNAIL] as const,
    { sortOrder: ContactsSortOrder.GivenName },
  );
  return contacts.map(({ id, givenName, middleName, familyName, phones, thumbnail }) => ({
    id,
    givenName: givenName ?? undefined,
    middleName: middleName ?? undefined,
    familyName: familyName ?? undefined,
    number: phones?.[0]?.number,
    image: thumbnail ?? undefined,
  }));
}
