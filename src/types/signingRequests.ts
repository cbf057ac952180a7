/** The one request that the signing sheet shows: its kinds share this record. */
export interface SigningRequestData {
  /** A site asks who the user is, and for nothing else. */
  isIdentity?: boolean;
  /** The page that asks. */
  url?: string;
  /** Pictures of the contracts that are called, by their accounts. */
  avatars?: Record<string, string | undefined>;
  /** Where the requester waits for the answer, or for a refusal. */
  callback?: string;
}
