/** Any action. If it was created without a payload, it has no property `payload` at all. */
export type Action = { type: string; payload?: unknown };

type ActionWith<Payload> = { type: string; payload: Payload };

type Create<Payload> = (
  ...payload: undefined extends Payload ? [payload?: Payload] : [payload: Payload]
) => ActionWith<Payload>;

export interface ActionCreator<Payload> extends Create<Payload> {
  readonly type: string;
  /** Tells whether an action has this creator's `type`. If so, TypeScript knows the type of its payload. */
  match(action: Action): action is ActionWith<Payload>;
}

export function createAction<Payload = undefined>(type: string): ActionCreator<Payload> {
  const create = (...payload: unknown[]) =>
    payload.length === 0 ? { type } : { type, payload: payload[0] };
  const match = (action: Action): action is ActionWith<Payload> => action.type === type;
  return Object.assign(create as Create<Payload>, { type, match });
}
