const NAMES = { ImageDescription: 0x010e, Make: 0x010f, Model: 0x0110, Software: 0x0131, DateTime: 0x0132 };
const TEXT = 2;

/** What a camera writes into its pictures. */
export function exif(texts: Partial<Record<keyof typeof NAMES, string>>): Buffer {
  const entries = Object.entries(texts) as [keyof typeof NAMES, string][];
  const list = Buffer.alloc(2 + 12 * entries.length + 4);
  const listStart = 8;
  let textStart = listStart + list.length;
  list.writeUInt16LE(entries.length);
  const contents = entries.map(([name, text], index) => {
    const content = Buffer.from(`${text.padEnd(4)}\0`);
    const at = 2 + 12 * index;
    list.writeUInt16LE(NAMES[name], at);
    list.writeUInt16LE(TEXT, at + 2);
    list.writeUInt32LE(content.length, at + 4);
    list.writeUInt32LE(textStart, at + 8);
    textStart += content.length;
    return content;
  });
  return Buffer.concat([Buffer.from("Exif\0\0II*\0"), Buffer.of(listStart, 0, 0, 0), list, ...contents]);
}
