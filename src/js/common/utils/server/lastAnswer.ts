let answeredAt = Number.NEGATIVE_INFINITY;

/** For everything that comes from the server, asked for or not. */
export function noteAnswer(): void {
  answeredAt = performance.now();
}

/** In milliseconds of `performance.now()`. */
export function lastAnswerAt(): number {
  return answeredAt;
}
