/** `payload` is absent, not undefined, in an action that was made without one. */
export type Action<Payload = unknown> = { type: string; payload: Payload };

type Create<Payload> = (
  ...payload: undefined extends Payload ? [payload?: Payload] : [payload: Payload]
) => Action<Payload>;

export interface ActionCreator<Payload> extends Create<Payload> {
  readonly type: string;
  /** Whether an action is of this creator's type; a reducer then knows its payload. */
  match(action: { type: string }): action is Action<Payload>;
}

export function createAction<Payload = undefined>(type: string): ActionCreator<Payload> {
  const create = (...payload: unknown[]) =>
    payload.length === 0 ? { type } : { type, payload: payload[0] };
  const match = (action: { type: string }): action is Action<Payload> => action.type === type;
  return Object.assign(create as Create<Payload>, { type, match });
}
