/** Drawing takes longer than all else that a fresh demonstration needs, so the next one in this process takes it over. */
export function drawnOnce<Drawn>(draw: () => Drawn): () => Drawn {
  let drawn: Drawn | undefined;
  return () => {
    drawn ??= draw();
    return drawn;
  };
}
