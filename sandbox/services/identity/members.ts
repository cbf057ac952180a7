/** Whether a member may use a feature. "NEEDS_KYC" means only after an identity check. */
export type FeatureAccess = 'TRUE' | 'FALSE' | 'NEEDS_KYC';

export interface Member {
  /** undefined if the service does not know the address. It then asks for one at the next login. */
  email?: string;
  termsOfService: boolean;
  privacyPolicy: boolean;
  features: Record<'fiat' | 'bridge' | 'swap' | 'brim', FeatureAccess>;
}

/** The users of a network's identity service. All have completed the sign-up unless a test changes that. */
export class Members {
  private readonly members = new Map<string, Member>();
  private readonly tokens = new Map<string, string>();

  of(account: string): Member {
    const known = this.members.get(account);
    if (known) return known;
    const member: Member = {
      email: `${account}@mail.example`,
      termsOfService: true,
      privacyPolicy: true,
      features: { fiat: 'TRUE', bridge: 'TRUE', swap: 'TRUE', brim: 'TRUE' },
    };
    this.members.set(account, member);
    return member;
  }

  /** Returns a token that authorises requests for the account until the next reset. */
  issueToken(account: string): string {
    const token = `token-${this.tokens.size + 1}-${account}`;
    this.tokens.set(token, account);
    return token;
  }

  ownerOfToken(token: string): string | undefined {
    return this.tokens.get(token);
  }
}
