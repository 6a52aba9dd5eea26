/** Records leave names out, or hold null. */
export const capitalised = (name: string | null | undefined): string =>
  name ? name.charAt(0).toUpperCase() + name.slice(1) : "";
