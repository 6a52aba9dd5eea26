/** The bytes that a data URL holds, with their type. */
export function dataURItoBlob(dataURI: string): Blob {
  const [header = "", payload = ""] = dataURI.split(",");
  const characters = header.includes("base64") ? atob(payload) : withoutEscapes(payload);
  const type = header.slice(header.indexOf(":") + 1).split(";")[0];
  return new Blob([Uint8Array.from(characters, (character) => character.charCodeAt(0))], { type });
}

/** An escape stands for a byte, not for a letter. */
const withoutEscapes = (text: string): string =>
  text.replace(/%([\da-f]{2})/gi, (_escape, code: string) => String.fromCharCode(Number.parseInt(code, 16)));

export function blobToDataURI(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}
