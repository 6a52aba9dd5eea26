/**
 * Of all the icons that a font has, those that the sources can show: the name stands there as a whole word, or its
 * beginning does, in a template that puts it together.
 */
export function iconsInUse(names: string[], sources: string): string[] {
  const words = find(sources, /(?:\bfa-|(?<=["'`]))([a-z\d][a-z\d_-]*)(?=["'`\s])/g);
  const beginnings = [...find(sources, /(?:\bfa-)?([a-z\d_-]+[_-])\$\{/g)];
  return names.filter((name) => words.has(name) || beginnings.some((start) => name.startsWith(start)));
}

/** For the font whose icons are classes: a name that it does not have, or one that can't be found in the sources. */
export function refuseUnknownIcons(css: string, sources: string): void {
  const unknown = [...find(sources, /\b(fa-[a-z\d-]*[a-z\d])(?![\w-]*\$\{)/g)].filter(
    (name) => !new RegExp(`\\.${name}(?![\\w-])`).test(css),
  );
  if (unknown.length > 0) throw new Error(`There are no icons of these names: ${unknown.join(", ")}`);
  const [cutOff] = sources.match(/\bfa-[a-z\d-]*\$\{[^}]*\}[\w-][^`]*/) ?? [];
  if (cutOff) throw new Error(`Only the end of an icon's name may vary, or the build can't find it: ${cutOff}`);
}

const find = (text: string, pattern: RegExp): Set<string> =>
  new Set(Array.from(text.matchAll(pattern), ([, found = ""]) => found));
