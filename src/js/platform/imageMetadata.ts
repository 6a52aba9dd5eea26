type Tag = { value?: unknown; computed?: unknown };

/** What the picture's own tags say of how it was taken; of a tag with several values, the first. */
export async function readImageMetadata(file: Blob): Promise<Record<string, unknown>> {
  const { load } = await import("exifreader");
  // The colour profile tells of the software, not of the picture.
  const options = { async: true, computed: true, excludeTags: { icc: true } } as const;
  const tags = await load(await file.arrayBuffer(), options);
  return Object.fromEntries(
    Object.entries<Tag>(tags).flatMap(([name, { value: stored, computed }]) => {
      // A fraction counts as one number, not as two.
      const value = computed ?? stored;
      return value === undefined ? [] : [[name, Array.isArray(value) ? value[0] : value]];
    }),
  );
}
