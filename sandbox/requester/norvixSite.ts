import { randomUUID } from 'node:crypto';
import { deflateRawSync, inflateRawSync } from 'node:zlib';
import {
  ABI,
  Name,
  PrivateKey,
  PublicKey,
  Serializer,
  Signature,
  TimePointSec,
} from '@wharfkit/antelope';
import { sealedMessagePayload } from '@wharfkit/sealed-messages';
import {
  type CallbackPayload,
  IdentityProof,
  PlaceholderAuth,
  PlaceholderName,
  ResolvedSigningRequest,
  SigningRequest,
  type SigningRequestCreateArguments,
} from '@wharfkit/signing-request';
import { seeds } from '../seeds';

const zlib = { deflateRaw: deflateRawSync, inflateRaw: inflateRawSync };

export type WalletResponse = Partial<CallbackPayload> & {
  rejected?: string;
  link_ch?: string;
  link_key?: string;
};

export interface SiteRequest {
  request: SigningRequest;
  link: string;
  /** Returns everything that the wallet has sent to the request's callback so far. */
  responses(): Promise<WalletResponse[]>;
}

interface Options {
  /** Whether the site's name in the request is signed with its key, only claimed, or missing. */
  identity?: 'signed' | 'claimed' | 'missing';
}

/** A shop that uses signing links and link sessions, with the libraries that real sites use. */
export class NorvixSite {
  readonly account = 'carolbakery';
  private readonly siteKey = PrivateKey.generate('K1');
  private readonly codecOptions = {
    zlib,
    abiProvider: {
      getAbi: async (account_name: Name) =>
        ABI.from((await this.node('get_abi', { account_name })).abi),
    },
  };
  /** The account that has logged in, and the channel and key of its link session. */
  session?: { actor: string; channel: string; key: string };

  constructor(
    private readonly origin: string,
    private readonly chainId: string,
  ) {}

  /** Returns an action that pays the shop, with placeholders for the account that will sign. */
  payment = (quantity: string, memo = '') => ({
    account: 'eosio.token',
    name: 'transfer',
    authorization: [PlaceholderAuth],
    data: { from: PlaceholderName, to: this.account, quantity, memo },
  });

  /** Creates a request that the user can open as a link. */
  async ask(
    args: SigningRequestCreateArguments,
    { identity = 'signed' }: Options = {},
  ): Promise<SiteRequest> {
    const url = `${this.origin}/links/${randomUUID()}`;
    const request = await SigningRequest.create(
      { chainId: this.chainId, callback: { url, background: true }, ...args },
      this.codecOptions,
    );
    if (identity !== 'missing') request.setInfoKey('req_account', this.account);
    if (identity === 'signed') {
      const signature = PrivateKey.from(seeds.carol.privateKey).signDigest(
        request.getSignatureDigest(),
      );
      request.setSignature(this.account, String(signature));
    }
    const received: WalletResponse[] = [];
    async function responses() {
      for (let next = await fetch(url); next.status === 200; next = await fetch(url)) {
        received.push(JSON.parse(await next.text()));
      }
      return received;
    }
    return { request, link: request.encode(true, false, 'norvix:'), responses };
  }

  /** Creates a request for a proof of identity and a link session. */
  askToLogIn(options?: Options): Promise<SiteRequest> {
    const link = Serializer.encode({ object: Name.from(this.account) }).appending(
      Serializer.encode({ object: this.siteKey.toPublic() }),
    );
    const identity = { scope: this.account, permission: undefined };
    return this.ask({ identity, info: { link } }, options);
  }

  /** @throws unless the response proves that the user holds the account */
  async acceptLogIn(response: WalletResponse): Promise<void> {
    const proof = IdentityProof.fromPayload(response as CallbackPayload, { zlib });
    const { actor, permission } = proof.signer;
    const { permissions } = await this.node('get_account', { account_name: actor });
    const { required_auth } = permissions.find(({ perm_name }: { perm_name: string }) =>
      permission.equals(perm_name),
    );
    if (!proof.verify(required_auth)) throw new Error('The proof of identity is invalid');
    const { link_ch: channel, link_key: key } = response;
    if (!channel || !key) throw new Error('The wallet has not opened a session');
    this.session = { actor: String(actor), channel, key };
  }

  /**
   * Returns the public key that has signed the transaction. The response does not contain the transaction,
   * so it is built again from the request.
   */
  async signerKeyOf(response: WalletResponse): Promise<string> {
    const payload = response as CallbackPayload;
    const { signingDigest } = await ResolvedSigningRequest.fromPayload(payload, this.codecOptions);
    return String(Signature.from(payload.sig).recoverDigest(signingDigest));
  }

  /** Encrypts a request, so that only the owner of `key` can read it. It expires after `seconds`. */
  seal({ request }: SiteRequest, { key = this.session?.key ?? '', seconds = 300 } = {}) {
    const copy = request.clone();
    copy.setInfoKey('link', TimePointSec.fromMilliseconds(Date.now() + seconds * 1000));
    const link = copy.encode(true, false);
    const object = sealedMessagePayload(link, this.siteKey, PublicKey.from(key));
    return Serializer.encode({ object }).array;
  }

  /** Posts a message to the channel of the link session. */
  async post(message: Uint8Array): Promise<void> {
    if (!this.session) throw new Error('Nobody has logged in');
    await fetch(this.session.channel, { method: 'POST', body: Buffer.from(message) });
  }

  /** Creates a request and sends it over the link session. */
  async askOverSession(args: SigningRequestCreateArguments): Promise<SiteRequest> {
    const request = await this.ask(args, { identity: 'missing' });
    await this.post(this.seal(request));
    return request;
  }

  private async node(call: string, body: object) {
    const url = `${this.origin}/norvix/node1/v1/chain/${call}`;
    return (await fetch(url, { method: 'POST', body: JSON.stringify(body) })).json();
  }
}
