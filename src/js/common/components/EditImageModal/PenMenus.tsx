/*
 * Two dropdowns for the size and the colour of the pen, both made from one generic menu. The menu
 * knows nothing about pens: it is given the values and functions that draw and name them. The
 * chosen pen is kept by the parent, and a choice goes back to it as a complete new pen.
 */
import { Button, Dropdown } from "antd";
import type { ReactElement } from "react";
import { capitalised } from "../../utils/texts/capitalised";
import classes from "./PenMenus.module.css";
import { COLOURS, PEN_SIZES, type Pen } from "./segments";
import { trackClick } from "./trackClick";

/**
 * The keys of both tables must cover the values in PEN_SIZES, because names and samples are looked
 * up by size.
 */
const PEN_SIZE_LABELS = { 5: "Small", 15: "Medium", 30: "Large" };
/**
 * Sizes of the sample dots, which grow more slowly than the pen: 30 is six times 5, but its dot is
 * only twice as large.
 */
const PEN_SIZE_FONT_SIZES = { 5: 10, 15: 15, 30: 20 };

type PenMenusProps = { pen: Pen; onChange: (pen: Pen) => void };

export function PenMenus({ pen, onChange }: PenMenusProps): ReactElement {
  // Takes just the property that changes and keeps the other one. Its name goes into the tracked
  // text, as in "select penSize 30 ".
  function choose(change: Partial<Pen>): void {
    for (const [what, value] of Object.entries(change)) trackClick(`select ${what} ${value} `);
    onChange({ ...pen, ...change });
  }

  return (
    <div className={classes.menus}>
      <PenMenu
        label="Pen"
        values={PEN_SIZES}
        chosen={pen.penSize}
        sample={(size) => <i className="fa fa-circle" style={{ fontSize: PEN_SIZE_FONT_SIZES[size] }} />}
        nameOf={(size) => PEN_SIZE_LABELS[size]}
        onChoose={(penSize) => choose({ penSize })}
      />
      <PenMenu
        label="Colour"
        values={COLOURS}
        chosen={pen.penColor}
        sample={(colour) => <span className={classes.colour} style={{ background: colour }} />}
        nameOf={capitalised}
        onChoose={(penColor) => choose({ penColor })}
      />
    </div>
  );
}

/**
 * Value ties the callbacks to the values, so that onChoose for the pen sizes receives one of those
 * sizes and not any number.
 */
type PenMenuProps<Value> = {
  label: string;
  values: readonly Value[];
  chosen: Value;
  sample: (value: Value) => ReactElement;
  nameOf: (value: Value) => string;
  onChoose: (value: Value) => void;
};

function PenMenu<Value extends string | number>(props: PenMenuProps<Value>): ReactElement {
  const { label, values, chosen, sample, nameOf, onChoose } = props;
  const items = values.map((value) => ({
    key: value,
    icon: <span className={classes.sample}>{sample(value)}</span>,
    label: nameOf(value),
    // Hands on the value itself and not the menu's key, so a pen size stays a number.
    onClick: () => onChoose(value),
  }));
  // Selected keys are strings in the menu, hence String(chosen): size 15 is marked by "15".
  return (
    <Dropdown trigger={["click"]} transitionName="" menu={{ items, selectable: true, selectedKeys: [String(chosen)] }}>
      <Button title={nameOf(chosen)}>
        {label} <span className={classes.sample}>{sample(chosen)}</span>
        <i className="fa fa-caret-down" aria-hidden="true" />
      </Button>
    </Dropdown>
  );
}
