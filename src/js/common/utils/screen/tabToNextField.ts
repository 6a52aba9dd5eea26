/** What stands in them besides the text: the microphone, "Clear", an explanation. The first that is found counts. */
const FIELDS = [".vornalix-form-field-container, [data-field]", ".ant-select, .ant-input-affix-wrapper"];
/** Nobody can type into a text that is being dictated: from there the way leads to the microphone. */
const TYPED = "input, textarea:not([readonly])";
const OPEN_LIST = "[role=combobox][aria-expanded=true]";
/** The toolkit's trees take their marked entry only by Enter. */
const TREE = ".ant-tree-select:not(.ant-select-multiple)";
const ENTER = { bubbles: true, cancelable: true, key: "Enter", keyCode: 13 };

/**
 * For the page's start. Tab leads on to the next field, where whoever types on is heard: on a button in between, the first
 * blank would press it, and the rest would be lost. Shift+Tab reaches the buttons.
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
      if (shiftKey || !field.matches(TYPED)) return;
      const whole = FIELDS.map((kind) => field.closest(kind)).find(Boolean);
      passed = [...(whole?.querySelectorAll("button:not([tabindex])") ?? [])];
      for (const button of passed) button.setAttribute("tabindex", "-1");
    });
  }
  window.addEventListener("keydown", goOn, true);
}
