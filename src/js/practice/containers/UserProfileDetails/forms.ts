/*
 * Holds what is typed about one user, over the values of the store, in two separate forms:
 * personal details and permissions. Both are bound to the user's id and go through useHeldForm,
 * which reports what was typed as unsaved work under a name of its own.
 */
import { useTypedOver } from "../../../common/utils/typing/useTypedOver";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import type { PracticeUser } from "../../utils/userStatus";

/**
 * A missing field becomes an empty string, so each value is defined from the start.
 */
export const personalFields = (user: PracticeUser) => ({
  firstName: user.get("firstName") ?? "",
  surname: user.get("surname") ?? "",
  introduction: user.get("introduction") ?? "",
  email: user.get("email") ?? "",
  professionalIdType: user.get("professionalIdType") ?? "",
  professionalId: user.get("professionalId") ?? "",
});

export function usePersonalForm(user: PracticeUser) {
  const form = useTypedOver(user.get("id"), personalFields(user));
  useHeldForm(user, form, "details");
  return form;
}

export type PersonalForm = ReturnType<typeof usePersonalForm>;

export function usePermissionForm(user: PracticeUser) {
  const form = useTypedOver(user.get("id"), {
    isDoctor: Boolean(user.get("isDoctor")),
    isManager: Boolean(user.get("isManager")),
    canManageDraftCases: Boolean(user.get("canManageDraftCases")),
    isAssistant: Boolean(user.get("isAssistant")),
    newUserAddedReminder: Boolean(user.get("newUserAddedReminder")),
    userLockedAddedReminder: Boolean(user.get("userLockedAddedReminder")),
  });
  useHeldForm(user, form, "permissions");
  return form;
}

export type PermissionForm = ReturnType<typeof usePermissionForm>;

/**
 * The name joins form and id, as in "details 12", so the two forms of one user are told apart;
 * with nothing typed, false is passed instead.
 */
function useHeldForm(user: PracticeUser, form: { isTyped: boolean; discard: () => void }, what: string): void {
  const loss = `The ${what} of ${user.get("fullname")} have not been saved.`;
  useUnsavedWork(form.discard, form.isTyped && { name: `${what} ${user.get("id")}`, loss });
}
