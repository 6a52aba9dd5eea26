/** A power, an exponent's sign or the number of a footnote. */
const RAISED_NUMBER = /[-–−+]?\d[-–−+\d]*/g;
const RAISED_SIGNS: Record<string, string> = { "+": "⁺", "-": "⁻", "–": "⁻", "−": "⁻" };

/** Mark-up from another program, for fields that have no raised text: 10<sup>9</sup> is no 109. */
export function readWithRaisedNumbers(markup: string): HTMLTemplateElement {
  const template = readMarkup(markup);
  const raised = ["sup", '[style*="vertical-align:super"]', '[style*="vertical-align: super"]'];
  // Word processors name styles that stand apart from the text.
  for (const { cssRules } of new DOMParser().parseFromString(markup, "text/html").styleSheets) {
    for (const rule of cssRules) {
      if (rule instanceof CSSStyleRule && rule.style.verticalAlign === "super") raised.push(rule.selectorText);
    }
  }
  for (const element of template.content.querySelectorAll(raised.join())) raiseNumbers(element);
  return template;
}

function readMarkup(markup: string): HTMLTemplateElement {
  const template = document.createElement("template");
  template.innerHTML = markup;
  return template;
}

function raiseNumbers(element: Element): void {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { currentNode: text } = texts;
    text.nodeValue = (text.nodeValue ?? "").replace(RAISED_NUMBER, (number) => [...number].map(raisedSign).join(""));
  }
}

const raisedSign = (sign: string): string => RAISED_SIGNS[sign] ?? "⁰¹²³⁴⁵⁶⁷⁸⁹".charAt(Number(sign));

/** The same for the plain text that was copied with it. */
export function withRaisedNumbers(copied: string, markup = ""): string {
  const plain = lettersOf(readMarkup(markup).content.textContent);
  const raised = lettersOf(readWithRaisedNumbers(markup).content.textContent);
  const letters = lettersOf(copied);
  const places = Array.from(copied.matchAll(LETTERS), ({ index }) => index);
  const signs = copied.split("");
  for (const { 0: sign, index } of raised.matchAll(/[⁰¹²³⁴-⁹⁺⁻]/g)) {
    const found = findLetter(letters, plain, index);
    if (found !== undefined) signs[places[found]] = sign;
  }
  return signs.join("");
}

/** Blanks, and what divides columns, stand elsewhere in the mark-up. */
const LETTERS = /[^\s|,]/g;

const lettersOf = (text: string): string => (text.match(LETTERS) ?? []).join("");

/**
 * By the letters around it. Some stand in the text alone, such as a picture's name, or in the mark-up alone, which also has
 * what a page hides: where fewer of them have to do, they are as often in both.
 */
function findLetter(text: string, markup: string, index: number): number | undefined {
  for (const [back, ahead] of [
    [9, 9],
    [9, 0],
    [0, 9],
    [1, 0],
  ]) {
    const start = Math.max(0, index - back);
    const words = markup.slice(start, index + 1 + ahead);
    const [known, found] = [markup, text].map((letters) => placesOf(words, letters));
    if (found.length === known.length) return found[known.indexOf(start)] + index - start;
  }
}

function placesOf(words: string, text: string): number[] {
  const places: number[] = [];
  for (let place = text.indexOf(words); place >= 0; place = text.indexOf(words, place + 1)) places.push(place);
  return places;
}
