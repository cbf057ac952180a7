import { type ActionContext, action, Contract } from '../contract';
import { check } from '../errors';
import { nameToKey } from '../names';
import { Struct } from '../schema';
import { table } from '../table';

/** Display names and images of accounts. The contract pays for their storage. */
export const usersinfo = table(
  'usersinfo',
  new Struct('userinfo', {
    acc: 'name',
    name: 'string',
    /** The image's URL, or the image itself in base64. */
    avatar: 'string',
    /** 1 after the identity of the account's owner has been verified. */
    verified: 'uint8',
    /** The time of the profile's creation, in Unix seconds. */
    date: 'uint64',
  }),
  ({ acc }) => nameToKey(acc),
);

function changeProfile(
  context: ActionContext,
  acc: string,
  fields: { name?: string; avatar?: string },
) {
  context.requireAuthority(acc);
  const date = Math.floor(context.now / 1000);
  const before = context.row(usersinfo, context.self, nameToKey(acc));
  context.put(usersinfo, context.self, {
    acc,
    name: '',
    avatar: '',
    verified: 0,
    date,
    ...before,
    ...fields,
  });
}

export const profileContract = new Contract(
  {
    setusername: action({ acc: 'name', name: 'string' }, (context, { acc, name }) => {
      check([...name].length <= 60, 'name is too long');
      changeProfile(context, acc, { name });
    }),

    setuserava: action({ acc: 'name', ava: 'string' }, (context, { acc, ava }) =>
      changeProfile(context, acc, { avatar: ava }),
    ),

    userverify: action({ acc: 'name', verified: 'uint8' }, (context, { acc, verified }) => {
      context.requireAuthority(context.self);
      const profile = context.row(usersinfo, context.self, nameToKey(acc));
      check(profile, 'user does not exist');
      context.put(usersinfo, context.self, { ...profile, verified });
    }),
  },
  [usersinfo],
);
