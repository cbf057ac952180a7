/** Any action. `payload` is absent, not undefined, in one that was made without it. */
export type Action = { type: string; payload?: unknown };

type ActionWith<Payload> = { type: string; payload: Payload };

type Create<Payload> = (
  ...payload: undefined extends Payload ? [payload?: Payload] : [payload: Payload]
) => ActionWith<Payload>;

export interface ActionCreator<Payload> extends Create<Payload> {
  readonly type: string;
  /** Whether an action is of this creator's type; a reducer then knows its payload. */
  match(action: Action): action is ActionWith<Payload>;
}

export function createAction<Payload = undefined>(type: string): ActionCreator<Payload> {
  const create = (...payload: unknown[]) =>
    payload.length === 0 ? { type } : { type, payload: payload[0] };
  const match = (action: Action): action is ActionWith<Payload> => action.type === type;
  return Object.assign(create as Create<Payload>, { type, match });
}
