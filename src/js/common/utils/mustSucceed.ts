/** The answer, unless the server says in it that nothing was done: that is a failure like a refused request. */
export function mustSucceed<Answer>(answer: Answer): Answer {
  const { success } = (answer ?? {}) as { success?: unknown };
  if (success === false) throw new Error("The server refused the operation");
  return answer;
}
