import type { ComponentType } from "react";
import { useDragSource } from "../../utils/screen/dragAndDrop";
import { type ItemType, ItemTypes } from "../../utils/screen/ItemTypes";
import { classNames } from "../../utils/screen/styled";
import classes from "./DragableWrap.module.css";
import { dragPicture } from "./dragPictures";

/** A row of a table: its values and, under `raw`, the record that it shows. */
export type RowData = { raw?: { toObject(): object } };

/** The component as something to pick up: it carries its row's record, the top-level fields as a plain object. */
export function MakeDragable<Props extends { rowData: RowData }>(
  Component: ComponentType<Props>,
  itemType: ItemType = ItemTypes.CPD_CONSULTATION,
): ComponentType<Props> {
  return function Dragable(props: Props) {
    const { rowData } = props;
    const { dragging, handle } = useDragSource(
      itemType,
      () => (rowData.raw ? rowData.raw.toObject() : rowData),
      dragPicture(itemType),
    );
    return (
      <span {...handle} className={classNames(classes.handle, dragging && classes.dragging)}>
        <Component {...props} />
      </span>
    );
  };
}
