import { useEffect, useState } from "react";
import type { Size } from "./geometry";

type Sources = Partial<Record<SourceName, string>>;

export type SourceName =
  "mainSrc" | "mainSrcThumbnail" | "nextSrc" | "nextSrcThumbnail" | "prevSrc" | "prevSrcThumbnail";

type ErrorListener = (address: string, source: SourceName, event: Event | string) => void;

/**
 * Loads the pictures before they are shown, and tells the natural size of those that are there. The neighbours wait until
 * the file on show has come or failed: on a slow line they would hold it up.
 */
export function usePictures(sources: Sources, onError?: ErrorListener): (address?: string) => Size | undefined {
  const [sizes, setSizes] = useState<ReadonlyMap<string, Size>>(new Map());
  const [images] = useState(() => new Map<string, HTMLImageElement>());

  useEffect(() => {
    const entries = Object.entries(sources) as [SourceName, string | undefined][];
    // What comes back later is loaded again, also after a failure.
    for (const former of images.keys()) {
      if (!entries.some(([, address]) => address === former)) images.delete(former);
    }
    for (const [name, address] of entries) {
      const mayLoad = name.startsWith("main") || images.get(sources.mainSrc ?? "")?.complete;
      if (!address || images.has(address) || !mayLoad) continue;
      const image = new Image();
      images.set(address, image);
      image.onload = () => {
        const size = { width: image.naturalWidth, height: image.naturalHeight };
        if (images.get(address) === image) setSizes((known) => new Map(known).set(address, size));
      };
      image.onerror = (event) => {
        if (images.get(address) !== image) return;
        // The neighbours' turn has come.
        setSizes((known) => new Map(known));
        onError?.(address, name, event);
      };
      image.src = address;
    }
  });
  useEffect(() => () => images.clear(), [images]);

  return (address) => (address ? sizes.get(address) : undefined);
}
