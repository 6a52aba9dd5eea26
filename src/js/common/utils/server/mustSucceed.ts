/** The server has answered, and says in its answer that nothing was done. */
export class Refusal extends Error {
  constructor(readonly answer: { message?: string }) {
    super("The server refused the operation");
  }
}

/** The answer, unless it is a refusal: that is a failure like a request that did not get through. */
export function mustSucceed<Answer>(answer: Answer): Answer {
  const { success } = (answer ?? {}) as { success?: unknown };
  if (success === false) throw new Refusal(answer as { message?: string });
  return answer;
}

/** The same for what is done only when the answer says so. */
export function mustBeConfirmed<Answer>(answer: Answer): Answer {
  const { success } = (answer ?? {}) as { success?: unknown };
  if (!success) throw new Refusal((answer ?? {}) as { message?: string });
  return answer;
}
