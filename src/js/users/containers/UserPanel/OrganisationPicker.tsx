import { type GetRef, TreeSelect } from "antd";
import { type KeyboardEvent, type ReactElement, useMemo, useRef, useState } from "react";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import { SEARCHED_BY_TITLE } from "../../../common/utils/texts/searchText";
import { firstMatch, type PickedKind, pickerTree } from "../../utils/pickerTree";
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
export function OrganisationPicker({
  placeholder,
  ccgs,
  kind,
  value,
  onChange,
}: OrganisationPickerProps): ReactElement {
  const picker = useRef<GetRef<typeof TreeSelect>>(null);
  /** What Enter looks for; nothing once somebody has gone on by the arrows, or has chosen. */
  const typed = useRef("");
  const [isOpen, setIsOpen] = useState(false);
  const [isWanted, setIsWanted] = useState(false);
  const nodes = useMemo(() => (isWanted ? pickerTree(ccgs, kind) : []), [isWanted, ccgs, kind]);

  function show(isShown: boolean): void {
    setIsOpen(isShown);
    if (isShown) setIsWanted(true);
  }
  function search(text: string): void {
    typed.current = text;
    // The first letters may have led to a group far down, and the list would stay there. An empty one can't be scrolled.
    if (text && firstMatch(nodes, text)) setTimeout(() => picker.current?.scrollTo(0));
  }
  function choose(key: string | undefined): void {
    typed.current = "";
    onChange(key);
  }
  /** The toolkit itself finds nothing below a group that can't be chosen. */
  function chooseFirstMatch({ key }: KeyboardEvent): void {
    if (key.startsWith("Arrow")) typed.current = "";
    const match = key === "Enter" && typed.current && firstMatch(nodes, typed.current);
    if (!match) return;
    choose(match.value);
    setIsOpen(false);
  }
  return (
    <TreeSelect
      ref={picker}
      value={value}
      className={classes.picker}
      classNames={{ popup: { root: classes.pickerTree } }}
      aria-label={placeholder}
      placeholder={placeholder}
      allowClear
      popupMatchSelectWidth={NARROWEST}
      showSearch={{ ...SEARCHED_BY_TITLE, onSearch: search }}
      treeExpandAction="click"
      treeData={nodes}
      open={isOpen}
      onOpenChange={show}
      onChange={choose}
      onKeyDown={chooseFirstMatch}
    />
  );
}
