import type { ImageMetadata } from "../../records/files/ImageEditing";

/** The toolkit's loader fetches what follows by one request for each file. */
const BY_ADDRESS = "wadouri:";

/** How many files the archive holds; 0 for a file that is none. */
export const entriesOf = (metadata?: ImageMetadata | null): number => Number(metadata?.entries) || 0;

/** Names each frame for the toolkit, in the order of showing: those of one file, or the files of an archive. */
export function imageReferences(src: string, metadata: ImageMetadata | null | undefined, frames: number): string[] {
  const entries = entriesOf(metadata);
  const count = entries || frames;
  return Array.from({ length: count }, (_, index) => {
    if (entries) return `${BY_ADDRESS}${src}&entry=${encodeURIComponent(String(metadata?.[`entry.${index}`]))}`;
    // The loader counts frames from 1, and keeps the number to itself.
    return frames > 1 ? `${BY_ADDRESS}${src}&frame=${index + 1}` : BY_ADDRESS + src;
  });
}
