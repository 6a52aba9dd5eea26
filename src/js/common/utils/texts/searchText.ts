/** Phones type "O’Neill", records have "O'Neill". */
export const straightApostrophes = (text: string): string => text.replace(/[‘’ʼ´`]/g, "'");

/** Their stroke is no accent that could be taken off. */
const STROKED_LETTERS: Record<string, string> = { ł: "l", ø: "o", đ: "d" };

/** In small letters, without accents: as names are typed on a keyboard that lacks some of theirs. */
export const plainLetters = (text: string): string =>
  straightApostrophes(text)
    .normalize("NFD")
    .replace(/\p{M}/gu, "")
    .toLowerCase()
    .replace(/[łøđ]/g, (letter) => STROKED_LETTERS[letter]);

/** For comparing what people type, without regard to case, accents and needless blanks: "muller " is Müller. */
export const searchText = (text = ""): string => plainLetters(text).trim().replace(/\s+/g, " ");

export const isSameName = (one?: string, other?: string): boolean => searchText(one) === searchText(other);

/** Whether one of the names has each word in it, in whichever order: "Ellison, Margaret" finds Margaret Ellison. */
export function fitsSearch(keyword: string, ...names: (string | null | undefined)[]): boolean {
  const words = searchText(keyword).split(/[ ,]+/);
  return names.some((name) => words.every((word) => searchText(name ?? "").includes(word)));
}

/** For the toolkit's selects. */
export const SEARCHED_BY_LABEL = {
  filterOption: (keyword: string, option?: { label?: unknown }) => fitsSearch(keyword, String(option?.label ?? "")),
};

/** For its trees, which mark the entry that Enter takes by the text as it stands. */
export const SEARCHED_BY_TITLE = {
  treeNodeFilterProp: "title",
  filterTreeNode: (keyword: string, node: { title?: unknown }) => fitsSearch(keyword, String(node.title ?? "")),
};
