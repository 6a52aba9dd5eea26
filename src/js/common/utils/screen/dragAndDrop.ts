import { type DragEvent, type DragEventHandler, useState } from "react";

/**
 * What is being carried. It stays on this page: the browser's own transfer holds texts only, and every window and
 * application that it is dropped on could read the patient's data in it.
 */
let carried: { type: string; item: unknown } | undefined;

type DragSource = {
  dragging: boolean;
  /** For the element that can be picked up. */
  handle: {
    draggable: true;
    onDragStart: DragEventHandler;
    onDragEnd: DragEventHandler;
  };
};

/** An element that can be picked up; `preview` is carried under the pointer, once it has loaded. */
export function useDragSource<Item>(type: string, getItem: () => Item, preview?: HTMLImageElement): DragSource {
  const [dragging, setDragging] = useState(false);
  return {
    dragging,
    handle: {
      draggable: true,
      onDragStart(event: DragEvent): void {
        event.stopPropagation();
        carried = { type, item: getItem() };
        event.dataTransfer.effectAllowed = "move";
        event.dataTransfer.setData("text/plain", "");
        if (preview?.complete) event.dataTransfer.setDragImage(preview, preview.width / 2, preview.height / 2);
        setDragging(true);
      },
      onDragEnd(): void {
        carried = undefined;
        setDragging(false);
      },
    },
  };
}

type DropTarget = {
  /** Something that it takes is held over it. */
  over: boolean;
  target: {
    onDragOver: DragEventHandler;
    onDragLeave: DragEventHandler;
    onDrop: DragEventHandler;
  };
};

/** An element that takes what is carried of one type. */
export function useDropTarget<Item>(type: string, onDropped: (item: Item) => void): DropTarget {
  const [over, setOver] = useState(false);
  return {
    over,
    target: {
      onDragOver(event: DragEvent): void {
        if (carried?.type !== type) return;
        event.preventDefault();
        setOver(true);
      },
      onDragLeave(event: DragEvent): void {
        if (!event.currentTarget.contains(event.relatedTarget as Node | null)) setOver(false);
      },
      onDrop(event: DragEvent): void {
        setOver(false);
        if (carried?.type !== type) return;
        event.preventDefault();
        onDropped(carried.item as Item);
      },
    },
  };
}
