/** What a file says in its own character set; the loader has made a letter of every byte. */
export function recordedText(letters: string, characterSet = ""): string {
  const encoding = characterSet === "ISO_IR 192" ? "utf-8" : characterSet.replace(/^ISO(_| 2022 )IR /, "iso-ir-");
  const bytes = Uint8Array.from(letters, (letter) => letter.charCodeAt(0));
  try {
    return new TextDecoder(encoding, { fatal: true }).decode(bytes).trim();
  } catch {
    // None is named, or a wrong one.
    return letters.trim();
  }
}
