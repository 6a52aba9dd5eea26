const NAMES = { ImageDescription: 0x010e, Make: 0x010f, Model: 0x0110, Software: 0x0131, DateTime: 0x0132 };
const TEXT = 2;

type Texts = Partial<Record<keyof typeof NAMES, string>>;

const START_OF_IMAGE = 2;

/** The JPEG with what a camera writes into its pictures. */
export function withExif(jpeg: Buffer, texts: Texts): Buffer {
  const content = exif(texts);
  const head = Buffer.of(0xff, 0xe1, 0, 0);
  head.writeUInt16BE(content.length + 2, 2);
  return Buffer.concat([jpeg.subarray(0, START_OF_IMAGE), head, content, jpeg.subarray(START_OF_IMAGE)]);
}

function exif(texts: Texts): Buffer {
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
