type Request<Answer> = () => Promise<Answer>;

/** For requests that change one thing: each waits for the one before it, so that the older one does not land last. */
export function inTurn(): <Answer>(request: Request<Answer>) => Promise<Answer> {
  let last: Promise<unknown> = Promise.resolve();
  return <Answer>(request: Request<Answer>) => {
    const answer = last.then(request, request);
    last = answer;
    return answer;
  };
}
