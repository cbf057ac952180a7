import { z } from 'zod';

const string = z.string();

/** An account name, which may be empty. */
export const accountParser = z.string().regex(/^[.1-5a-z]{0,12}[.1-5a-j]?$/);

export const authorizationParser = z.object({ actor: accountParser, permission: string });

export const authorizationsParser = z.array(authorizationParser).min(1);

export const ExtendedAssetParser = z.object({ quantity: string, contract: accountParser });

export const accountRamDeltaParser = z.object({ account: string, delta: string });

const contextFreeActionParser = z.object({
  account: string,
  name: string,
  authorization: z.array(z.object({ actor: string, permission: string })),
  data: z.unknown(),
  hex_data: string.optional(),
});

const transactionExtensionParser = z.array(z.union([z.number(), string])).optional();

const transactionHeaderParser = z.object({
  expiration: string,
  ref_block_num: z.number(),
  ref_block_prefix: z.number(),
  max_net_usage_words: z.number(),
  max_cpu_usage_ms: z.number(),
  delay_sec: z.number(),
  context_free_actions: z.array(contextFreeActionParser),
  transaction_extensions: z.array(transactionExtensionParser),
});

/** Creates the schema of a contract's action. With "*" the contract can be any. */
export function baseActionParser<Fields extends z.ZodRawShape>(
  account: string,
  name: string,
  fields: Fields,
) {
  return z.object({
    account: account === '*' ? accountParser : z.literal(account),
    name: z.literal(name),
    data: z.object(fields),
    authorization: authorizationsParser,
  });
}

/** Creates the schema of an action whose data may already be serialised. */
export function baseActionSerializedParser<Fields extends z.ZodRawShape>(
  account: string,
  name: string,
  fields: Fields,
) {
  return baseActionParser(account, name, fields).extend({
    data: z.union([string, z.object(fields)]),
  });
}

/** Creates the schema of the action that executes another one for an account with a passkey. */
export function webauthnExecActionParser<Fields extends z.ZodRawShape>(
  account: string,
  name: string,
  fields: Fields,
) {
  return z.object({
    account: z.literal('webauthn'),
    name: z.literal('exec'),
    data: z.object({
      account: accountParser,
      key: z.object({
        key: z.array(z.union([string, z.object({ modulus: string, exponent: string })])),
        user_presence: z.number(),
        rpid: string,
      }),
      nonce: z.number(),
      permissions: authorizationsParser,
      signature: z.object({ auth_data: string, client_json: string, signature: string }),
      trx: transactionHeaderParser.extend({
        actions: z.array(baseActionSerializedParser(account, name, fields)).length(1),
      }),
    }),
    authorization: authorizationsParser,
  });
}

/** Creates the schema of a transaction with exactly one action, which may be wrapped for a passkey. */
export function singleActionTransactionParser<Fields extends z.ZodRawShape>(
  account: string,
  name: string,
  fields: Fields,
) {
  return transactionHeaderParser.extend({
    actions: z
      .array(
        z.union([
          baseActionParser(account, name, fields),
          webauthnExecActionParser(account, name, fields),
        ]),
      )
      .length(1),
  });
}

/** Creates the schema of a signed transaction with a single action that is sent to a service, not to a node. */
export function createAbstractAuthParser<Fields extends z.ZodRawShape>(
  account: string,
  name: string,
  fields: Fields,
) {
  return z.object({
    signer: authorizationParser,
    signatures: z.array(string).length(1),
    transaction: singleActionTransactionParser(account, name, fields),
  });
}
