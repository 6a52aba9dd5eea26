/** What an answer tells, where null means nothing but that it was left out. */
export const withoutNulls = <Answer extends object>(answer: Answer): Partial<Answer> =>
  Object.fromEntries(Object.entries(answer).filter(([, value]) => value !== null)) as Partial<Answer>;
