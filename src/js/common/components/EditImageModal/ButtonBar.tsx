/*
 * Parts for a toolbar: a bar, groups of joined buttons, a button with icon and text, and a select
 * for an image's label. They keep no state: what is active or chosen comes in by props, and
 * changes go out through onClick and onChoose.
 */
import { Button, type ButtonProps, Space } from "antd";
import type { ReactElement, ReactNode } from "react";
import type { ImageClassification } from "../../records/services/ServiceRecord";
import { MaterialIcon } from "../controls/MaterialIcon";
import { PlainSelect } from "../controls/PlainSelect";
import classes from "./ButtonBar.module.css";

export function ButtonBar({ children }: { children: ReactNode }): ReactElement {
  return <div className={classes.bar}>{children}</div>;
}

type ToolProps = Pick<ButtonProps, "title" | "disabled" | "onClick" | "children"> & { icon: string; active?: boolean };

/**
 * An active tool is marked by its look and by aria-pressed; with active left out, the button has
 * no pressed state at all.
 */
export function Tool({ icon, active, children, ...attributes }: ToolProps): ReactElement {
  return (
    <Button {...attributes} type={active ? "primary" : "default"} aria-pressed={active}>
      <MaterialIcon name={icon} />
      <span className={classes.label}>{children}</span>
    </Button>
  );
}

/** Tools that belong together. */
export function ToolGroup({ children }: { children: ReactNode }): ReactElement {
  return <Space.Compact className={classes.group}>{children}</Space.Compact>;
}

type ImageLabelSelectProps = {
  labels: ImageClassification[];
  chosen?: ImageClassification;
  /**
   * Gets undefined when the empty option is picked.
   */
  onChoose: (label?: ImageClassification) => void;
};

/**
 * The select works with strings, so ids are compared as text: a label with id 5 has the value "5"
 * and is found again by it. The empty value matches no id, so find returns undefined.
 */
export function ImageLabelSelect({ labels, chosen, onChoose }: ImageLabelSelectProps): ReactElement {
  return (
    <PlainSelect
      className={classes.imageLabel}
      aria-label="Image label"
      value={String(chosen?.id ?? "")}
      options={[
        { value: "", label: "- select image label -" },
        ...labels.map(({ id, name }) => ({ value: String(id), label: name })),
      ]}
      onChange={(value) => onChoose(labels.find(({ id }) => String(id) === value))}
    />
  );
}
