/*
 * Keeps the draft of one letter in React state and offers the operations that change it. Updates
 * start from the current state, not from the rendered draft, so several in a row do not undo each
 * other. Two claims, one for the addressee and one for the copy to the GP, guard the practice
 * lookups: an operation that overrides a pending lookup claims anew, so that the late answer is
 * dropped.
 */
import { useState } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { FoundOrganisation, Letter } from "../../../actions/UserActions/letters";
import { useAnswerPlace } from "../../../utils/server/useAnswerPlace";
import type { Dispatch } from "../../../utils/store/buildActions";
import {
  addresseeAt,
  changeDraft,
  type LetterDraft,
  nameAndAddress,
  type RecipientType,
  startDraft,
  switchRecipientType,
} from "./letterDraft";

export type LetterDraftControls = ReturnType<typeof useLetterDraft>;

/** The letter as far as it is written, and what changes it. */
export function useLetterDraft({ patient, ...letter }: Letter, dispatch: Dispatch) {
  const [draft, setDraft] = useState(() => startDraft({ ...letter, patient }));
  const claimAddressee = useAnswerPlace();
  const claimCopy = useAnswerPlace();

  function change(fields: Partial<LetterDraft>): void {
    setDraft((current) => changeDraft(current, fields));
  }

  function onUpdateRecipient(fields: Partial<LetterDraft["recipient"]>): void {
    // Merged here because a partial recipient passed to change would replace the whole one. The
    // list of addresses does not depend on these fields, so changeDraft is not needed.
    setDraft((current) => ({ ...current, recipient: { ...current.recipient, ...fields } }));
  }

  function onSelectPractice(practice: FoundOrganisation): void {
    claimAddressee();
    change({ practice, recipient: addresseeAt(practice) });
  }

  function onSelectTrust(trust: FoundOrganisation): void {
    claimAddressee();
    change({ trust, recipient: addresseeAt(trust) });
  }

  function findRegisteredPractice(use: (practice: FoundOrganisation) => void, busy = false): void {
    const keyword = patient.registeredPracticeOdsCode;
    if (!keyword) return;
    // Only the first hit is used; an empty answer leaves the draft as it is.
    const callback = ([practice]: FoundOrganisation[]): void => {
      if (practice) use(practice);
    };
    dispatch(UserActions.Actions.SearchGPPractices({ keyword, callback, busy }));
  }

  function onSwitchRecipientType(type: RecipientType): void {
    const isLatest = claimAddressee();
    setDraft((current) => changeDraft(current, switchRecipientType(current, type, patient)));
    if (type !== "GP Practice") return;
    // The switch has just cleared the copy to the GP, and an answer still on its way must not fill
    // in the name again.
    claimCopy();
    if (!draft.practice) findRegisteredPractice((practice) => isLatest() && onSelectPractice(practice), true);
  }

  function onSelectCcGP(ccGP: boolean): void {
    // Unticking claims as well, so a name that is found afterwards is dropped.
    const isLatest = claimCopy();
    change({ ccGP });
    if (ccGP) findRegisteredPractice((practice) => isLatest() && change({ ccGPName: nameAndAddress(practice) }));
  }

  /** What is typed is not replaced by what was looked for. */
  function onNameCcGP(ccGPName: string): void {
    claimCopy();
    change({ ccGPName });
  }

  return {
    draft,
    change,
    onUpdateRecipient,
    onSelectPractice,
    onSelectTrust,
    onSwitchRecipientType,
    onSelectCcGP,
    onNameCcGP,
  };
}
