/** What stands in them besides the text: the microphone, "Clear", an explanation. The first that is found counts. */
const FIELDS = [".vornalix-form-field-container, [data-field]", ".ant-select, .ant-input-affix-wrapper"];
/** Nobody can type into a text that is being dictated: from there the way leads to the microphone. */
const TYPED = "input, textarea:not([readonly])";
const OPEN_LIST = "[role=combobox][aria-expanded=true]";
/** The toolkit's trees take their marked entry only by Enter. */
const TREE = ".ant-tree-select:not(.ant-select-multiple)";
/** It stands before the text that it formats. */
const TOOLBAR = "[data-tools]";
/** A blank presses these. Enter does, too, or sends their form. */
const PRESSED = "button, [role=button], [type=checkbox], [type=radio], [type=file]";
/** So soon after a character, in milliseconds, a blank or Enter goes on with the same text. */
const PAUSE = 1000;
const ENTER = { bubbles: true, cancelable: true, key: "Enter", keyCode: 13 };

/**
 * For the page's start. Tab leads on to the next field, where whoever types on is heard: on a button in between, the text
 * would be lost. Shift+Tab reaches the buttons. What is typed behind the last field presses none of them.
 */
export function tabToNextField(): void {
  let passed: Element[] = [];
  /** Some lists give up the focus with a choice: it goes on from there. */
  let latest: Element | undefined;
  /** Somebody has gone to an entry of the open list. */
  let hasMarked = false;
  function goOn(event: KeyboardEvent): void {
    const { key, target, shiftKey, isTrusted } = event;
    const field = target === document.body ? latest : target;
    if (!isTrusted || !(field instanceof HTMLElement)) return;
    latest = field;
    const isOpen = field.matches(OPEN_LIST);
    if (key !== "Tab") {
      // Shift comes before a Tab that leads back.
      if (key !== "Shift") hasMarked = isOpen && key.startsWith("Arrow");
      return;
    }
    for (const button of passed) button.removeAttribute("tabindex");
    passed = [];
    if (isOpen) {
      // The toolkit takes the marked entry by this key and holds the focus back. It gets a copy, the browser the key itself;
      // the first entry is marked also when somebody has only looked.
      event.stopPropagation();
      const isSearched = (field as HTMLInputElement).value.trim() !== "";
      const copied = field.closest(TREE) ? ENTER : event;
      if (hasMarked || isSearched) field.dispatchEvent(new KeyboardEvent(event.type, copied));
    }
    // By then the choice is drawn, with its "Clear".
    queueMicrotask(() => {
      const focus = document.activeElement;
      // It has led elsewhere, such as back from its dialog.
      if (focus !== field && focus !== document.body) event.preventDefault();
      if (shiftKey) return;
      const whole = field.matches(TYPED) ? FIELDS.map((kind) => field.closest(kind)).find(Boolean) : undefined;
      passed = [
        ...(whole?.querySelectorAll("button:not([tabindex])") ?? []),
        ...(field.closest(TOOLBAR) ? [] : document.querySelectorAll(`${TOOLBAR} :is(button, select)`)),
      ];
      for (const button of passed) button.setAttribute("tabindex", "-1");
    });
  }
  window.addEventListener("keydown", goOn, true);
  window.addEventListener("keydown", refuseTyping(), true);
}

/** The first blank of a text that has gone astray would press a button, and the next one answer its question. */
function refuseTyping(): (event: KeyboardEvent) => void {
  let typedAt = Number.NEGATIVE_INFINITY;
  return (event) => {
    const { key, target, timeStamp, isTrusted, ctrlKey, altKey, metaKey } = event;
    // Whoever goes on to another button means the next press. There is no key where the browser has filled in a field.
    if (/^(Tab$|Arrow)/.test(key)) typedAt = Number.NEGATIVE_INFINITY;
    if (!isTrusted || !(target instanceof Element) || !target.matches(PRESSED)) return;
    if (key !== " " && key !== "Enter") {
      if (key.length === 1 && !ctrlKey && !altKey && !metaKey) typedAt = timeStamp;
    } else if (timeStamp - typedAt < PAUSE) {
      event.preventDefault();
      event.stopPropagation();
    }
  };
}
