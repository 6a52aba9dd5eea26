/** Browsers can't divide a field between two sheets: what follows would lie over its text. On paper, plain text stands for it. */
export function printTypedTexts(): void {
  let printed: Element[] = [];
  const remove = (): void => {
    for (const text of printed) text.remove();
    printed = [];
  };
  window.addEventListener("beforeprint", () => {
    remove();
    printed = Array.from(document.querySelectorAll("textarea"), (field) => {
      const text = document.createElement("div");
      text.className = "printed-text";
      text.textContent = field.value;
      field.after(text);
      return text;
    });
  });
  window.addEventListener("afterprint", remove);
}
