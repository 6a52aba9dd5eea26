/*
 * Edits one transport option in a dialog of its own. The changes gather in a local copy, and the
 * list outside learns of them when OK hands the copy to onDone together with its index. Leaving by
 * another way goes through useUnsavedWork, which is told whether the copy differs from what was
 * given. A chosen picture is scaled down and kept in the option itself as a data URI.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { choosePicture } from "../../../common/actions/choosePicture";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { MultilineTextBox } from "../../../common/components/controls/MultilineTextBox";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { TextBox } from "../../../common/components/controls/TextBox";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { PicturePlace } from "../../../common/components/files/PicturePlace";
import { TransportThumbnail } from "../../../common/components/patients/TransportOptionsSelector/TransportOption";
import { blobToDataURI } from "../../../common/components/people/AvatarEditor/dataURI";
import type { TransportOptionRecord } from "../../../common/records/patients/TransportOption";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, patch } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { compressImage } from "../../../platform/imageCompressor";
import classes from "./CcgTransportOptionModal.module.css";
import { ColourField } from "./ColourField";

type Option = Persistent<TransportOptionRecord>;

type CcgTransportOptionModalProps = {
  option: Option;
  /** Its place in the list. */
  index: number;
  dispatch: Dispatch;
  /** With nothing when the edit is given up. */
  onDone: (option?: Option, index?: number) => void;
};

/**
 * The label and required are passed on to the field, while maxLength is taken out for the text
 * box.
 */
type Line = { label: string; maxLength: number; required?: boolean };

/** Sharp in a tile, and small: it travels in the record of every referrer. */
const THUMBNAIL_SIZE = 300;

/**
 * Without these four the option cannot be confirmed with OK.
 */
const NEEDED = ["name", "description", "color", "thumbnail"] as const;

/**
 * Blanks alone do not count as a value, and neither does a field that is missing.
 */
export const isTransportOptionValid = (option: Option): boolean => NEEDED.every((name) => option.get(name)?.trim());

const LONGEST_NUMBER = 11;

/** A number in groups, or with the country's code, must not lose its last digits: another one would be dialled. */
function withinLimit(phoneNumber: string): string {
  // A number that fits is left as typed, blanks included. Twelve characters such as "01632 960577"
  // are too many, so the blank goes and eleven digits remain.
  const isTooLong = phoneNumber.length > LONGEST_NUMBER;
  // Blanks are removed first, so that a country code after a leading blank is still found at the
  // start. "+44 1632 960577" becomes "+441632960577" and then "01632960577"; cutting it at once
  // would have left "+44 1632 96".
  const shorter = isTooLong ? phoneNumber.replace(/\s/g, "").replace(/^\+44/, "0") : phoneNumber;
  // What is still too long after that loses its end, so the result has at most 11 characters.
  return shorter.slice(0, LONGEST_NUMBER);
}

/** A way of bringing a patient to a clinic, while it is written. */
export function CcgTransportOptionModal(props: CcgTransportOptionModalProps): ReactElement {
  const { option: given, index, dispatch, onDone } = props;
  // The given option is just the starting value: a different one passed later would not replace
  // the copy. For another option the dialog has to be mounted anew.
  const [option, setOption] = useState(given);
  // Patches the latest copy, not the one seen at rendering. The thumbnail arrives after a wait,
  // and text typed meanwhile would otherwise be overwritten.
  const change = (fields: Partial<TransportOptionRecord>): void => setOption((former) => patch(former, fields));
  const close = useUnsavedWork(
    onDone,
    !option.equals(given) && { name: `transport option ${index}`, loss: "Your changes to this option will be lost." },
  );

  async function chooseThumbnail(): Promise<void> {
    const scale = async (file: File) => blobToDataURI(await compressImage(file, THUMBNAIL_SIZE));
    // Without a picture the former thumbnail stays.
    const thumbnail = await choosePicture({ dispatch }, scale);
    if (thumbnail) change({ thumbnail });
  }

  // The boxes made here start from the given text and then keep their own, as what is typed is
  // stored unchanged. The phone number and the colours are shown from the copy instead, because
  // their input may be rewritten on the way.
  const line = (name: "headline" | "name", { maxLength, ...field }: Line): ReactElement => (
    <LabelledField {...field}>
      {(id) => (
        <TextBox
          id={id}
          maxLength={maxLength}
          defaultValue={given.get(name)}
          onChange={({ target }) => change({ [name]: target.value })}
        />
      )}
    </LabelledField>
  );

  // Cancel, the title's close button and dismissing the dialog share close, while OK calls onDone
  // directly and so raises no question. The select for enabled works with the texts "true" and
  // "false", which are translated both ways; an option without the field is shown as No.
  return (
    <Dialog
      title={<DialogTitle onClose={close}>Edit transport option</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button danger onClick={close}>
            Cancel
          </Button>
          <Button type="primary" disabled={!isTransportOptionValid(option)} onClick={() => onDone(option, index)}>
            OK
          </Button>
        </>
      }
    >
      <div className={classes.fields}>
        {line("headline", { label: "Large text", maxLength: 12, required: true })}
        {line("name", { label: "Title", maxLength: 40, required: true })}
        <LabelledField label="Description" required>
          {(id) => (
            <MultilineTextBox
              id={id}
              rows={3}
              maxLength={255}
              defaultValue={given.get("description")}
              onChange={({ target }) => change({ description: target.value })}
            />
          )}
        </LabelledField>
        <LabelledField label="Phone number">
          {(id) => (
            <TextBox
              id={id}
              value={option.get("phoneNumber") ?? ""}
              onChange={({ target }) => change({ phoneNumber: withinLimit(target.value) })}
            />
          )}
        </LabelledField>
        <div className={classes.colours}>
          <ColourField label="Background colour" colour={option.get("color")} onChange={(color) => change({ color })} />
          <ColourField
            label="Text colour"
            colour={option.get("textColor")}
            onChange={(textColor) => change({ textColor })}
          />
        </div>
        <LabelledField label="Thumbnail" required>
          {(id) => (
            <PicturePlace
              id={id}
              className={classes.thumbnail}
              // Whoever speaks to the page asks for the word that is shown.
              aria-label="Upload thumbnail"
              onClick={chooseThumbnail}
            >
              {option.get("thumbnail") ? (
                <TransportThumbnail src={option.get("thumbnail")} />
              ) : (
                <>
                  <i className="fa fa-plus" aria-hidden="true" />
                  Upload
                </>
              )}
            </PicturePlace>
          )}
        </LabelledField>
        <LabelledField label="Enabled? ">
          {(id) => (
            <PlainSelect
              id={id}
              options={[
                { value: "true", label: "Yes" },
                { value: "false", label: "No" },
              ]}
              value={option.get("enabled") ? "true" : "false"}
              onChange={(enabled) => change({ enabled: enabled === "true" })}
            />
          )}
        </LabelledField>
      </div>
    </Dialog>
  );
}
