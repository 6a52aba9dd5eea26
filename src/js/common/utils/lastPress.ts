let pressedAt = 0;

for (const press of ["keydown", "pointerdown"]) {
  globalThis.addEventListener?.(press, ({ timeStamp }) => (pressedAt = timeStamp), true);
}

/** When somebody last typed or clicked in this page, in milliseconds of `performance.now()`. */
export function lastPressAt(): number {
  return pressedAt;
}
