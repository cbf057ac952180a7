/*
 * Holds the sandbox's test identities, each a phrase with its first key pair and the accounts that
 * it opens, and formats them as a printable list. The keys are written out, not computed, so a new
 * phrase needs both of its keys replaced too; the test beside this code derives them again and
 * compares. Other code picks seeds by name: the sample shop, for example, signs its requests with
 * carol's private key.
 */
import { tavroSeeds } from './tavro/seeds';

/** A phrase to log in with in the sandbox. Never use one for real money. */
export interface Seed {
  /** What the wallet shows after the login. */
  shows: string;
  /**
   * Words from the English BIP-39 list, whose last word carries a checksum. Twelve words picked at
   * random would usually fail the test.
   */
  phrase: string;
  /** The first key of the phrase, which opens the accounts below. */
  privateKey: string;
  /**
   * Belongs to `privateKey` and is written in the `PUB_K1_` form, because the test compares the
   * two as exact strings.
   */
  publicKey: string;
  /** Accounts on the Norvix network and on its test network. */
  norvix: string[];
  /**
   * Independent of `norvix`: alice is in both lists, tina only in this one, and an empty list
   * means that the phrase has no account there.
   */
  norvixTest: string[];
}

/**
 * `satisfies` checks each entry against `Seed` but keeps the names as known keys, so a misspelt
 * `seeds.carol` does not compile. An account name does not identify a seed: dana and danasOwner
 * both list the account "dana", with different phrases and keys.
 */
export const seeds = {
  alice: {
    shows: 'an everyday wallet: tokens, NFTs, a stake with rewards, months of payments',
    phrase: 'speak skill ski ski vapor token noble equip stomach exact estate vote',
    privateKey: 'PVT_K1_2K55fqvqshHeG1P1ZieqEfVBNXzWEx2MgbhG6V5fw4WcJKcRxK',
    publicKey: 'PUB_K1_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB',
    norvix: ['alice'],
    norvixTest: ['alice'],
  },
  bruno: {
    shows: 'unstaked money that is ready to be taken back, and too few votes for rewards',
    phrase: 'define town gadget narrow multiply cabbage gentle pond month twelve poverty firm',
    privateKey: 'PVT_K1_3gN9LikjbLoXKPX8fi7K9whBAxuv6uGf7AuRWLpWvJxQHnUwc',
    publicKey: 'PUB_K1_71Dko5HNyW7RNQN5f9QoeHEKhB9F8HvVWc3vbxtxn7qe1vUw7L',
    norvix: ['bruno'],
    norvixTest: [],
  },
  carol: {
    shows: 'three accounts behind one phrase',
    phrase: 'vote proof wave quantum paddle evolve trick invite volume float lava there',
    privateKey: 'PVT_K1_2oUxPuq7SfGUrJoSxVPyBhG4NqbWGeQUev1Wu1RvNqyE8h6mZC',
    publicKey: 'PUB_K1_5CDto1MdHegxUJfdmKFfU7zVHJApHwYCEzJ5peV7f1QjE9dk4H',
    norvix: ['carol', 'carolbakery', 'carolsavings'],
    norvixTest: [],
  },
  dana: {
    shows: 'split permissions: this phrase may act for the account, but does not own it',
    phrase: 'promote pattern expose wear syrup laugh recall orient resist venture setup develop',
    privateKey: 'PVT_K1_nTWcZXf5Xjz8qjNzRd6zCfHu9QzKKiRng94XbCjEajTEaorzm',
    publicKey: 'PUB_K1_7ftA9hbv6wQiC9kq4E2kvx5PTFYBEqTGTBWJrKQHGRfuTfoqvU',
    norvix: ['dana'],
    norvixTest: [],
  },
  danasOwner: {
    shows: 'the phrase that owns dana\'s account: it has only her permission "owner"',
    phrase: 'rice morning monitor lend tree discover pupil cement absorb vote dutch rate',
    privateKey: 'PVT_K1_24SU3WriDxdPqdb6Wnq2xqN82bnhPgSYxJTrauGuQoHX5Pte3J',
    publicKey: 'PUB_K1_5QQfiTqrTRx2YfFJdgU8c46LHUYZ2AuUaLvGpuCjfMXvQGcrMt',
    norvix: ['dana'],
    norvixTest: [],
  },
  colin: {
    shows: 'a collector: 500 tokens and 26 collections of NFTs, for long lists',
    phrase:
      'peace obvious tree super physical blouse hospital method vicious monkey exclude tunnel',
    privateKey: 'PVT_K1_WcAidtnrRC9qsQpbh5MBmvAxXFqzR6WauqZa7YGiRnCRZZjZD',
    publicKey: 'PUB_K1_6vAz5xM669EwYEADBAJNHRnPdRda27ho8jRjPhd8LcNU1L9w9V',
    norvix: ['colin'],
    norvixTest: [],
  },
  nora: {
    shows: 'a newcomer with nothing yet',
    phrase: 'twice parrot antique clown near gaze shaft good cruise regret orange erupt',
    privateKey: 'PVT_K1_cunnkm38bGrRsSaYqQEnTzjPJkvVYPLpHbgoSoaggGwbzyf74',
    publicKey: 'PUB_K1_8PULFAZdPyriT1nqndZnaFfUXmwW9xZnpsKkn5fQZDdXn42yBG',
    norvix: ['nora'],
    norvixTest: [],
  },
  felix: {
    shows: 'full storage on the chain: a token can be sent only to accounts that already have it',
    phrase:
      'must flame kitten solution burden betray business deliver region horror drift hedgehog',
    privateKey: 'PVT_K1_2dACp8apTZL8d5TyxmwKww4R3KHP7UD34qLY7KYEtKhzmW4w6s',
    publicKey: 'PUB_K1_5mceMqMc8iKyAoWpiDtJNMgCeSiLiUa5t8weG4XYtEYXnrbFRy',
    norvix: ['felix'],
    norvixTest: [],
  },
  tina: {
    shows: 'an account on the test network only',
    phrase: 'dawn group magic wet cement occur dawn belt cage celery truly fame',
    privateKey: 'PVT_K1_2A8tKi7wFZyjxHXLi7Pe6aaZzr74AUz9uK1JetaySQz4xvJY59',
    publicKey: 'PUB_K1_7S6jkbG2v7BEbkDD9SX6qBmN5jeJkvThrdx4dRxvkouXVGkUYJ',
    norvix: [],
    norvixTest: ['tina'],
  },
  stranger: {
    shows: 'a valid phrase without any account',
    phrase: 'smoke coconut peanut helmet afford tree hint random over cook fall trumpet',
    privateKey: 'PVT_K1_2FPYoz1grrg7X6VTbB8Uef6RX9NaieRK5wEqhH9H7V4Nqv34z3',
    publicKey: 'PUB_K1_6Hosj5VZU3wsurX8x43FY2AvWRFUTj5Tq48pigdH6ULpW5wwxx',
    norvix: [],
    norvixTest: [],
  },
} satisfies Record<string, Seed>;

/** Returns the list of phrases that `npm start` prints. */
export const seedList = (): string =>
  Object.values<Seed>(seeds)
    .map(({ norvix, norvixTest, shows, phrase }) => {
      // The set drops a name that is on both networks, so alice is printed once, while carol gives
      // "carol, carolbakery, carolsavings". For stranger both lists are empty, the joined text is
      // empty and therefore falsy, and "(no account)" takes its place.
      const accounts = [...new Set([...norvix, ...norvixTest])].join(', ') || '(no account)';
      // Each seed takes two lines, with the phrase alone on the second. The Tavro seeds follow in
      // the same layout, with their `secret` in place of the phrase.
      return `  ${accounts}: ${shows}\n    ${phrase}`;
    })
    .concat(
      Object.values(tavroSeeds).map(({ shows, secret }) => `  on Tavro: ${shows}\n    ${secret}`),
    )
    .join('\n');
