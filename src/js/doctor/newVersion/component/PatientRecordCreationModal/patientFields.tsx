/*
 * Form pieces for a patient's details: the form itself, row widths, a warning box, and fields for
 * names, postcode and gender. Known details only give the name and postcode fields their starting
 * text; after that the browser holds what is typed, while the gender is kept in state. The field
 * names must stay those that detailsFromForm reads from the form data, or the answers arrive
 * empty.
 */
import { Input, type InputProps } from "antd";
import { type ComponentProps, type ReactElement, type ReactNode, useState } from "react";
import { LabelledField } from "../../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../../common/components/controls/PlainSelect";
import { FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import type { PatientCreation } from "../../../../common/records/cases/NewCall";
import { classNames, styled } from "../../../../common/utils/screen/styled";
import classes from "./patientFields.module.css";

/* The fields that describe a patient, in rows of six columns. */

export type KnownDetails = NonNullable<PatientCreation["initialValue"]>;

export function PatientForm(attributes: ComponentProps<"form">): ReactElement {
  // The order of the spreads matters: attributes may override FOCUS_FIRST, but a className from
  // the caller is replaced.
  return <form {...FOCUS_FIRST} {...attributes} className={classes.form} />;
}

export const WholeRow = styled("div", classes.whole);
export const ThirdOfRow = styled("div", classes.third);

/** What the referrer has to know, or to confirm, before making a record. */
export function Warning({ children }: { children: ReactNode }): ReactElement {
  return (
    <div className={classes.warning}>
      <i className="fa fa-exclamation-triangle" aria-hidden="true" />
      <div>{children}</div>
    </div>
  );
}

type TextFieldProps = InputProps & { label: string; width?: "third" | "whole" };

export function TextField({ label, width, ...input }: TextFieldProps): ReactElement {
  // The half class is there in any case and a width adds its class beside it, so the styles for
  // third and whole have to win over half.
  return (
    <div className={classNames(classes.half, width && classes[width])}>
      <LabelledField label={label} required={input.required}>
        {(id) => <Input id={id} {...input} />}
      </LabelledField>
    </div>
  );
}

/**
 * The browser matches the pattern against the whole value: "Mary Ann" and a single "A" pass, "Ann
 * " with a blank at the end does not. An empty value skips the pattern, so required has to refuse
 * it.
 */
const TRIMMED = { required: true, pattern: "\\S(.*\\S)?", title: "Without a blank at the beginning or end" };

export function NameFields({ firstName, surname }: KnownDetails): ReactElement {
  const name = { ...TRIMMED, maxLength: 30 };
  return (
    <>
      <TextField
        label="First Name"
        name="firstName"
        placeholder="Enter first name"
        {...name}
        defaultValue={firstName}
      />
      <TextField label="Surname" name="surname" placeholder="Enter surname" {...name} defaultValue={surname} />
    </>
  );
}

export function PostcodeField({ postcode, placeholder }: KnownDetails & { placeholder?: string }): ReactElement {
  // The known detail is called postcode, but the form sends it as postalCode. The title stands
  // after the spread to replace the one in TRIMMED, whose pattern still applies.
  return (
    <TextField
      label="Post Code"
      name="postalCode"
      placeholder={placeholder}
      {...TRIMMED}
      title="This field is required"
      maxLength={10}
      defaultValue={postcode}
      width="third"
    />
  );
}

/** As patient records name them. */
const GENDERS = [
  { value: "", label: "- not entered -" },
  { value: "male", label: "Male (including trans man)" },
  { value: "female", label: "Female (including trans woman)" },
  { value: "nonbinary", label: "Non-binary" },
  { value: "other", label: "Other (not listed)" },
  { value: "notstated", label: "Not Stated (Person asked but declined to provide a response)" },
];

export function GenderField({ gender = "", options = GENDERS }: KnownDetails & { options?: typeof GENDERS }) {
  // The gender prop is only the first choice; a later change of it is not taken over.
  const [chosen, setChosen] = useState(gender);
  return (
    <ThirdOfRow>
      <LabelledField label="Gender" required>
        {(id) => (
          <PlainSelect
            id={id}
            name="gender"
            className={classes.gender}
            required
            options={options}
            value={chosen}
            onChange={setChosen}
          />
        )}
      </LabelledField>
    </ThirdOfRow>
  );
}
