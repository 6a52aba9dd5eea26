import { type GetRef, TreeSelect } from "antd";
import { type ReactElement, useMemo, useRef, useState } from "react";
import type { OrganisationTreeNode } from "../../../common/records/OrganisationTree";
import { type PickedKind, pickerTree } from "../../utils/pickerTree";
import classes from "./UserPanel.module.css";

type OrganisationPickerProps = {
  /** As it is read to those who don't see it, too. */
  placeholder: string;
  ccgs: OrganisationTreeNode[];
  kind: PickedKind;
  value: string | undefined;
  onChange: (key: string | undefined) => void;
};

/** Names stand far to the right in the tree. */
const NARROWEST = 340;

/** One of thousands of organisations: nothing is made of them until somebody looks for one. */
export function OrganisationPicker({ placeholder, ccgs, kind, ...choice }: OrganisationPickerProps): ReactElement {
  const picker = useRef<GetRef<typeof TreeSelect>>(null);
  const [isWanted, setIsWanted] = useState(false);
  const nodes = useMemo(() => (isWanted ? pickerTree(ccgs, kind) : []), [isWanted, ccgs, kind]);
  // The first letters may have led to a group far down, and the list would stay there.
  const readFromTop = (): unknown => setTimeout(() => picker.current?.scrollTo(0));
  return (
    <TreeSelect
      ref={picker}
      {...choice}
      className={classes.picker}
      classNames={{ popup: { root: classes.pickerTree } }}
      aria-label={placeholder}
      placeholder={placeholder}
      allowClear
      popupMatchSelectWidth={NARROWEST}
      showSearch={{ treeNodeFilterProp: "title", onSearch: readFromTop }}
      treeExpandAction="click"
      treeData={nodes}
      onOpenChange={(isOpen) => isOpen && setIsWanted(true)}
    />
  );
}
