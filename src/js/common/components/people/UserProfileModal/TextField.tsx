/*
 * Binds one text box to one field of a record: the box starts with the held value, and each change
 * is reported as an object with that single field.
 */
import type { ReactElement } from "react";
import type { Holding } from "../../../utils/store/holding";
import { LabelledField } from "../../controls/LabelledField";
import { TextBox } from "../../controls/TextBox";
import classes from "./UserProfileModal.module.css";

/**
 * `Name` is inferred from the props, so the compiler refuses a `user` whose record lacks that
 * field.
 */
type TextFieldProps<Name extends string> = {
  user: Holding<{ [Key in Name]: string | null | undefined }>;
  name: Name;
  label: string;
  required?: boolean;
  type?: "email";
  onChange: (fields: Record<string, string>) => void;
};

/** One text of the record. Its name is also the label and the placeholder. */
export function TextField<Name extends string>(props: TextFieldProps<Name>): ReactElement {
  const { user, name, label, required, type, onChange } = props;
  // With `qualification` as the name, a box that now reads `MSc` reports `{ qualification: "MSc"
  // }`. A null value starts as an empty box.
  return (
    <LabelledField label={label} required={required}>
      {(id) => (
        <TextBox
          id={id}
          type={type}
          className={classes.text}
          placeholder={label}
          required={required}
          defaultValue={user.get(name) ?? ""}
          onChange={(event) => onChange({ [name]: event.target.value })}
        />
      )}
    </LabelledField>
  );
}
