type Request<Answer> = () => Promise<Answer>;

/** In milliseconds: a file on a drive that is away may never come. */
export const FILE_PATIENCE = 5000;

/**
 * For requests that change one thing: each waits for the one before it, so that the older one does not land last. With a
 * patience it waits no longer than that.
 */
export function inTurn(patience?: number): <Answer>(request: Request<Answer>) => Promise<Answer> {
  let last: Promise<unknown> = Promise.resolve();
  return <Answer>(request: Request<Answer>) => {
    const answer = last.then(request, request);
    const limit = patience && last.then(() => new Promise((resolve) => setTimeout(resolve, patience)));
    last = limit ? Promise.race([answer.catch(() => {}), limit]) : answer;
    return answer;
  };
}
