import { type ComponentProps, type ReactElement, useEffect, useRef } from "react";
import type { Letterhead } from "../../../utils/cases/letterhead";
import { dateOfBirthLabel } from "../../../utils/cases/patientDates";
import { styled } from "../../../utils/screen/styled";
import classes from "./Letter.module.css";

type Text = string | null | undefined;

type LetterRecipient = { name?: Text; department?: Text; address?: Text };

/** What a letter says of its patient. */
type LetterPatient = {
  fullName?: Text;
  birthday?: Text;
  address?: Text;
  patient?: { formattedNhsNumber?: Text } | null;
};

type LetterProps = {
  sender: Letterhead;
  recipient: LetterRecipient;
  patient: LetterPatient;
  text: string;
  ccPatient?: boolean;
  ccGP?: boolean;
  /** With the address of the practice. */
  ccGPName?: Text;
  additionalCC?: Text;
  /** Without it the letter is only read. */
  onChange?: (text: string) => void;
};

/** A white sheet; text messages are written on one too. */
export const LetterContainer = styled("div", classes.sheet);

/** A letter as its addressee gets it. */
export function Letter(letter: LetterProps): ReactElement {
  const { sender, recipient, patient, text, ccPatient, ccGP, ccGPName, additionalCC, onChange } = letter;
  const birthday = dateOfBirthLabel(patient.birthday);
  return (
    <LetterContainer>
      <SenderAddress sender={sender} />
      <RecipientAddress recipient={recipient} />
      {recipient.name && <p>Dear {recipient.name},</p>}
      <p className={classes.reference}>
        RE: {patient.fullName}, {birthday}, NHS Number:{" "}
        <span className={classes.number}>{patient.patient?.formattedNhsNumber}</span>
      </p>
      {onChange ? (
        <EditableBody aria-label="Text of the letter" text={text} onChange={onChange} />
      ) : (
        <div className={`${classes.body} selectable-text`}>{text}</div>
      )}
      <p className={classes.closing}>Best regards,</p>
      <div className={classes.block}>
        <div>
          {sender.name} <small>{sender.qualification}</small>
        </div>
        <div>{sender.jobTitle}</div>
        <div>{sender.company}</div>
      </div>
      {ccPatient && <CopyLine to={[patient.fullName, patient.address].filter(Boolean).join(", ")} />}
      {ccGP && <CopyLine to={ccGPName} />}
      <CopyLine to={additionalCC} />
    </LetterContainer>
  );
}

function CopyLine({ to }: { to: Text }): ReactElement | null {
  return to?.trim() ? <p>cc: {to}</p> : null;
}

function SenderAddress({ sender }: { sender: Letterhead }): ReactElement {
  return (
    <div className={`${classes.block} ${classes.letterhead}`}>
      {sender.logo && <img className={classes.logo} src={sender.logo} alt="" />}
      <div>{sender.name}</div>
      <div>{sender.jobTitle}</div>
      <div>{sender.company}</div>
      <AddressLines address={sender.address} />
    </div>
  );
}

function RecipientAddress({ recipient }: { recipient: LetterRecipient }): ReactElement {
  return (
    <div className={classes.block}>
      <div>{recipient.name}</div>
      <div>{recipient.department}</div>
      <AddressLines address={recipient.address} />
    </div>
  );
}

function AddressLines({ address }: { address: Text }): ReactElement[] {
  const lines = address?.trim() ? address.split(",") : [];
  // biome-ignore lint/suspicious/noArrayIndexKey: a line is known by its place alone
  return lines.map((line, index) => <div key={index}>{line}</div>);
}

type EditableBodyProps = Pick<ComponentProps<"textarea">, "aria-label" | "placeholder"> & {
  text: string;
  onChange: (text: string) => void;
};

/** What is written on the sheet. */
export function EditableBody({ text, onChange, ...attributes }: EditableBodyProps): ReactElement {
  const field = useRef<HTMLTextAreaElement>(null);
  useEffect(() => {
    const element = field.current;
    const takeOver = (): void => {
      if (element && element.value !== text) onChange(element.value);
    };
    // Dictation writes into the field and fires "change", which React keeps from its own listeners.
    element?.addEventListener("change", takeOver);
    return () => element?.removeEventListener("change", takeOver);
  }, [text, onChange]);
  return (
    // What is asked about a dictation stands below the text, not below the sheet.
    <div>
      <textarea
        {...attributes}
        ref={field}
        className={`${classes.body} ${classes.editable}`}
        value={text}
        onChange={({ target }) => onChange(target.value)}
      />
    </div>
  );
}
