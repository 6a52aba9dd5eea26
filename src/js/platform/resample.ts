/** The same sound in another number of samples, each on the line between its neighbours. */
export function resample(samples: ArrayLike<number>, length: number): Float32Array {
  const step = samples.length / length;
  const at = (index: number): number => samples[Math.min(index, samples.length - 1)] ?? 0;
  return Float32Array.from({ length }, (_, index) => {
    const position = index * step;
    const before = Math.floor(position);
    return at(before) + (at(before + 1) - at(before)) * (position - before);
  });
}
