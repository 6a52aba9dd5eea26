/*
 * Keeps two copies of a hospital's integration settings, the edited one and the fetched one, and
 * words the message for the next save from their difference. A fetch sets both to the same value
 * and clears the message; each later update changes the edited copy alone and words the message
 * afresh. Updates that come before the first fetch are ignored.
 */
import { is, type MapOf } from "immutable";
import type { TiEIntegrationActions } from "../actions/TiEIntegrationActions";
import type { TieSettings } from "../records/administration/HospitalTieMessageConfig";
import type { Id } from "../records/people/UserRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";

export type TiEIntegrationState = {
  hospitals: Persistent<{ items: { id: Id; name: string }[] }>;
  /** Whose settings are shown; none while they are on their way. */
  selectedHospitalId: Id | null;
  selectedHospitalName: string | null;
  selectedHospitalOdsCode: string | null;
  config: Persistent<TieSettings> | null;
  /** As the server has them. */
  originalConfig: Persistent<TieSettings> | null;
  version: number | null;
  /** What the next save tells when it is done. */
  saveSuccessInfo: string | null;
};

export const INITIAL_TIE_INTEGRATION_CONFIG_STATE = mapOf<TiEIntegrationState>({
  hospitals: persist({ items: [] }),
  selectedHospitalId: null,
  selectedHospitalName: null,
  selectedHospitalOdsCode: null,
  config: null,
  originalConfig: null,
  version: null,
  saveSuccessInfo: null,
});

/** Of a hospital that has none yet. */
const defaultConfig: TieSettings = {
  available: false,
  paused: null,
  ip: "",
  port: "",
  attachmentType: "",
  notifyEmail: "",
  confirmEmail: "",
};

/** The settings of a hospital's integration engine. */
export const TiEIntegrationConfig = createReducer(INITIAL_TIE_INTEGRATION_CONFIG_STATE)
  .reactOnlyTo<typeof TiEIntegrationActions>("TiEIntegration", {
    FetchedHospitals: (state, hospitals) => state.set("hospitals", persist(hospitals)),
    // Changes the id alone: name, code and both copies of the settings stay as they are until
    // Fetched replaces them.
    ChangeCurrentHospitalId: (state, hospitalId) => state.set("selectedHospitalId", hospitalId ?? null),
    Fetched(state, { hospitalId, hospitalName, odsCode, config, version }) {
      // One immutable value serves as both copies, so they start equal and an update of one can't
      // reach the other.
      const settings = persist(config ?? defaultConfig);
      return patch(state, {
        selectedHospitalId: hospitalId,
        selectedHospitalName: hospitalName ?? null,
        selectedHospitalOdsCode: odsCode ?? null,
        config: settings,
        originalConfig: settings,
        version: version ?? null,
        saveSuccessInfo: null,
      });
    },
    Update(state, { key, value }) {
      const [former, original] = [state.get("config"), state.get("originalConfig")];
      // Both are null until the first Fetched, and there is then nothing to change or to compare
      // with.
      if (!former || !original) return state;
      const config = former.set(key, value);
      // Compared with the fetched settings and not with the former ones, so a value that is
      // changed and then put back drops out of the sentence.
      return patch(state, { config, saveSuccessInfo: changeSentence(original, config) });
    },
  })
  .build();

/**
 * The order here is the order in the sentence. A setting without a label, such as confirmEmail,
 * can change without being told.
 */
const LABELS: [key: keyof TieSettings, label: string][] = [
  ["available", "TiE Integration Status"],
  ["paused", "TiE Paused Status"],
  ["ip", "IP address"],
  ["port", "Port number"],
  ["requireLoginToSeeAttachment", "User must be logged in to see attachments in full screen"],
  ["attachmentType", "Pdf report data config"],
  ["notifyEmail", "Email address(es)"],
];

/**
 * With ip and port changed, two labels are left, giving "IP address and Port number have been
 * updated."; with available alone, it ends in "has been updated."
 */
function changeSentence(original: MapOf<TieSettings>, config: MapOf<TieSettings>): string {
  const changed = LABELS.filter(([key]) => !is(original.get(key), config.get(key)));
  if (changed.length === 0) return "";
  // The label of notifyEmail is a plural in itself, so it takes "have" even when it stands alone.
  const areSeveral = changed.length > 1 || changed[0]?.[0] === "notifyEmail";
  return `${changed.map(([, label]) => label).join(" and ")} ${areSeveral ? "have" : "has"} been updated.`;
}
