/** Whether the identity service lets somebody use a feature: "NEEDS_KYC" asks who they are first. */
export type Permit = 'TRUE' | 'FALSE' | 'NEEDS_KYC';

export interface Member {
  /** Absent while the service knows nothing of the account but that it exists. */
  email?: string;
  termsOfService: boolean;
  privacyPolicy: boolean;
  features: Record<'fiat' | 'bridge' | 'swap' | 'brim', Permit>;
}

/** Who the identity service of a network knows. Everybody is fully signed up until a test says no. */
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

  /** A text that stands for the account until the world ends. */
  issueToken(account: string): string {
    const token = `token-${this.tokens.size + 1}-${account}`;
    this.tokens.set(token, account);
    return token;
  }

  ownerOfToken(token: string): string | undefined {
    return this.tokens.get(token);
  }
}
