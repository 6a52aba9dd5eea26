/** Phones type "O’Neill", records have "O'Neill". */
export const straightApostrophes = (text: string): string => text.replace(/[‘’ʼ´`]/g, "'");

/** For comparing what people type, without regard to case, accents and needless blanks: "muller " is Müller. */
export const searchText = (text = ""): string =>
  straightApostrophes(text).trim().replace(/\s+/g, " ").normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();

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
