/*
 * Keeps two versions of the usages: the one shown, which takes each change immediately, and the
 * one the server has confirmed, which takes only accepted changes. The second replaces the first
 * when no request is left waiting, and that undoes what was refused.
 */
import { useRef, useState } from "react";
import { notify } from "../../../common/actions/notify";
import { type FormUserIds, ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import type { FormUsages } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";

const { UpdateReferralFormUsage } = ReferralFormActions.Actions;

type Usages = Persistent<FormUsages>;

export type UseChange = {
  user: FormUserIds;
  use: boolean;
  /** The usages with this change. */
  apply: (usages: Usages) => Usages;
  /** Said when the server has it. */
  done: string;
};

/** The boxes follow their user at once. When the last answer has come they show what the server has. */
export function useFormUses(opened: Usages, formId: Id, dispatch: Dispatch) {
  const [usages, setUsages] = useState(opened);
  // A ref, because calls of `change` that overlap must share one count and one confirmed version,
  // and neither needs a render.
  const server = useRef({ usages: opened, waiting: 0 });

  async function change({ user, use, apply, done }: UseChange): Promise<void> {
    setUsages(apply);
    server.current.waiting += 1;
    const formType = opened.get("formType") ?? "inputForm";
    const isChanged = await dispatch(UpdateReferralFormUsage({ ...user, id: formId, use, formType }));
    server.current.waiting -= 1;
    if (isChanged) server.current.usages = apply(server.current.usages);
    // Earlier than this, the confirmed version would untick boxes whose requests are still under
    // way. With two changes and the first refused, the count goes 2, 1, 0 and the box goes back at
    // 0.
    if (server.current.waiting === 0) setUsages(server.current.usages);
    if (isChanged) await notify("success", done, { key: "form-use" });
  }

  return { usages, change };
}
