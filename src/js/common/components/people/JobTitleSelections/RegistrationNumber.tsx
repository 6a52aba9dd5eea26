/*
 * A text field of up to 30 characters for the registration number, reporting its whole text at
 * each change. The input is uncontrolled: `professionalId` fills it when it is mounted, and a
 * later value of that prop does not change what it shows.
 */
import type { ReactElement } from "react";
import classes from "./JobTitleSelections.module.css";
import { Labelled } from "./Labelled";

type RegistrationNumberProps = {
  professionalId?: string;
  hideLabel?: boolean;
  onChange: (professionalId: string) => void;
};

export function RegistrationNumber({ professionalId, hideLabel, onChange }: RegistrationNumberProps): ReactElement {
  return (
    <Labelled label="Professional Registration Number (PRN)" hideLabel={hideLabel}>
      {(naming) => (
        <input
          {...naming}
          className={classes.number}
          maxLength={30}
          defaultValue={professionalId}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
    </Labelled>
  );
}
