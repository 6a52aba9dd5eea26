type Turn = { isAnswered: Promise<boolean>; next?: Turn };

/**
 * For one thing that is asked for anew while its answer is still on the way: `await latest(request)` gives the answer,
 * or nothing once a later request has got one. An answer that a later request may still replace waits for it.
 */
export function latestAnswer<Answer>(): (request: Promise<Answer>) => Promise<Answer | undefined> {
  let last: Turn | undefined;
  return async (request) => {
    const turn: Turn = {
      isAnswered: request.then(
        () => true,
        () => false,
      ),
    };
    if (last) last.next = turn;
    last = turn;
    const answer = await request;
    for (let later = turn.next; later; later = later.next) if (await later.isAnswered) return undefined;
    return answer;
  };
}
