/*
 * Edits the list of addresses that receive a request, in a row whose tick cannot be removed. The
 * list belongs to the caller: every edit builds a new array and passes it whole to onChange.
 * Position carries the meaning, as the first address is the tracked one and the others are copies.
 */
import { Button, Input } from "antd";
import type { ReactElement } from "react";
import { firstClick } from "../../../../common/utils/screen/firstClick";
import { DestinationRow } from "./DestinationRow";
import classes from "./ReportDestinationForm.module.css";

type RequestAddressesProps = {
  /** The service's own first, then those that get a copy. */
  addresses: string[];
  /**
   * Gets the complete new list, which may contain empty strings for fields not yet filled in.
   */
  onChange: (addresses: string[]) => void;
};

/** Where a service outside the system gets the request. */
export function RequestAddresses({ addresses, onChange }: RequestAddressesProps): ReactElement {
  // Replaces one entry and keeps the length and order, so the other fields stay where they are.
  const change = (place: number, text: string): void =>
    onChange(addresses.map((address, index) => (index === place ? text : address)));
  // Later copies move up and are numbered anew: removing place 1 of three leaves the former copy 2
  // as copy 1. The button for this is missing at place 0, so the first address cannot be removed.
  const remove = (place: number): void => onChange(addresses.filter((_address, index) => index !== place));

  return (
    <DestinationRow
      checked
      label="Enter the email address you want to send the referral to. You will only be able to send to NHS secure email domains:"
      explanation="Please enter the email address you wish to receive advice from. You will only be able to send emails to NHS secure domains."
    >
      {addresses.map((address, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the fields hold no state, and their place tells what they are for
        <div key={index} className={classes.address}>
          <div className={classes.addressField}>
            <Input
              type="email"
              required
              aria-label={index === 0 ? "Email address" : `Email address of copy ${index}`}
              placeholder="Enter email address"
              value={address}
              onChange={(event) => change(index, event.target.value)}
            />
            {index > 0 && (
              <Button
                type="text"
                danger
                aria-label={`Remove copy ${index}`}
                icon={<i className="fa fa-trash" aria-hidden="true" />}
                onClick={firstClick(() => remove(index))}
              />
            )}
          </div>
          {index === 0 ? "The status of this email will be tracked." : "The status of this email will NOT be tracked."}
        </div>
      ))}
      <Button
        type="link"
        className={classes.addressAdder}
        icon={<i className="fa fa-plus-circle" aria-hidden="true" />}
        onClick={() => onChange([...addresses, ""])}
      >
        Add Cc recipients
      </Button>
    </DestinationRow>
  );
}
