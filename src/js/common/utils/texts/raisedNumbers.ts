/** A power, an exponent's sign or the number of a footnote. */
const RAISED_NUMBER = /[-–−+]?\d[-–−+\d]*/g;
const RAISED_SIGNS: Record<string, string> = { "+": "⁺", "-": "⁻", "–": "⁻", "−": "⁻" };

/** Mark-up from another program, for fields that have no raised text: 10<sup>9</sup> is no 109. `plain` has it as 109. */
export function readWithRaisedNumbers(markup: string): { template: HTMLTemplateElement; plain: string } {
  const template = document.createElement("template");
  template.innerHTML = markup;
  for (const unread of template.content.querySelectorAll("style, title")) unread.remove();
  const plain = template.content.textContent;
  const raised = ["sup", '[style*="vertical-align:super"]', '[style*="vertical-align: super"]'];
  // Word processors name styles that stand apart from the text.
  for (const { cssRules } of new DOMParser().parseFromString(markup, "text/html").styleSheets) {
    for (const rule of cssRules) {
      if (rule instanceof CSSStyleRule && rule.style.verticalAlign === "super") raised.push(rule.selectorText);
    }
  }
  // Unlike a mere list, this passes over selectors that mean nothing here.
  for (const element of template.content.querySelectorAll(`:is(${raised.join()})`)) {
    // Pages also raise whole texts, to line them up with an icon.
    if (!/\p{L}{2}/u.test(element.textContent)) raiseNumbers(element);
  }
  return { template, plain };
}

function raiseNumbers(element: Element): void {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { currentNode: text } = texts;
    text.nodeValue = (text.nodeValue ?? "").replace(RAISED_NUMBER, (number) => [...number].map(raisedSign).join(""));
  }
}

const raisedSign = (sign: string): string => RAISED_SIGNS[sign] ?? "⁰¹²³⁴⁵⁶⁷⁸⁹".charAt(Number(sign));

/** So many letters on each side of a number tell it from others. */
const NEIGHBOURS = 3;

/** The same for the plain text that was copied with it. */
export function withRaisedNumbers(copied: string, markup = ""): string {
  const read = readWithRaisedNumbers(markup);
  const text = read.template.content.querySelector("li")
    ? copied.replace(LIST_MARK, (mark) => " ".repeat(mark.length))
    : copied;
  const [plain, raised, letters] = [read.plain, read.template.content.textContent, text].map(lettersOf);
  const places = Array.from(text.matchAll(LETTERS), ({ index }) => index);
  const signs = copied.split("");
  const searched: Record<string, number[][]> = {};
  for (const { 0: number, index } of raised.matchAll(/[⁰¹²³⁴-⁹⁺⁻]+/g)) {
    // It can't be counted off: a picture's name stands in the text alone, and perhaps a footnote's number in the mark-up
    // alone. So it is found by the letters on both sides of it, or the 1 of "150 mg" could be taken for that number.
    const start = Math.max(0, index - NEIGHBOURS);
    const words = plain.slice(start, index + number.length + NEIGHBOURS);
    searched[words] ??= [plain, letters].map((text) => placesOf(words, text));
    const [known, found] = searched[words];
    if (found.length !== known.length) continue;
    const first = found[known.indexOf(start)] + index - start;
    for (const [nth, sign] of number.split("").entries()) signs[places[first + nth]] = sign;
  }
  return signs.join("");
}

/** Some programs write a list's numbers and bullets into the text alone. */
const LIST_MARK = /^\s*(\d+\.|[*•◦-])\s/gm;

/** Blanks, and what divides columns, stand elsewhere in the mark-up. */
const LETTERS = /[^\s|,]/g;

/** One for each, also where its small letter would be two. Pages show capitals that are not written so. */
const lettersOf = (text: string): string =>
  (text.match(LETTERS) ?? []).map((letter) => letter.toLowerCase()[0]).join("");

function placesOf(words: string, text: string): number[] {
  const places: number[] = [];
  for (let place = text.indexOf(words); place >= 0; place = text.indexOf(words, place + 1)) places.push(place);
  return places;
}
