/*
 * Draws one service as a card that can unfold into pathways and their triage hubs. The card works
 * out once whether the user may choose anything and passes that down to the rows. Each level
 * either unfolds the next or reports a choice through onChoose, which receives the service
 * together with the pathway and hub that were pressed. Which card or pathway is unfolded is kept
 * here as local state, apart from the choice itself.
 */
import { type ReactElement, type ReactNode, useId, useState } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { Html } from "../../../../common/components/controls/Html";
import { trackEvent } from "../../../../common/mixpanel";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../../../common/records/services/ServiceOffer";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import { classNames } from "../../../../common/utils/screen/styled";
import { cleanHtml } from "../../../../common/utils/texts/cleanHtml";
import { contactLines, isOpenForCases, isUsableBy, supportsDirectContact } from "../../../utils/serviceOffer";
import { SpecialityIcon } from "../SpecialityIcon";
import classes from "./ServiceCard.module.css";
import type { Choice } from "./useServiceChoice";

type ServiceCardProps = { service: ServiceOffer; isAssistant: boolean; onChoose: (choice: Choice) => void };

/** A service, how it can be reached today, and its pathways with their triage hubs. */
export function ServiceCard({ service, isAssistant, onChoose }: ServiceCardProps): ReactElement {
  const pathways = service.pathways ?? [];
  // openByDefault counts only when the card first appears. After that, the user's presses decide.
  const [isOpen, setIsOpen] = useState(service.openByDefault ?? false);
  const pathwaysId = useId();
  const isUsable = isUsableBy(service, isAssistant);
  // Two separate conditions: the user may use the service, and it takes cases now. Failing either
  // one disables the card, but only the first brings a badge.
  const isEnabled = isUsable && isOpenForCases(service);
  // True for an assistant who may send cases to the service but not call it. It requires isUsable,
  // so the two badges below never show together.
  const callsForOthers = isAssistant && isUsable && supportsDirectContact(service);

  // Chooses at once if there is nothing to pick from: no pathways, or a single one without triage
  // hubs. With two pathways, or one that has hubs, it folds the card open or shut.
  const press = (): void => {
    trackEvent("Select Service", { serviceName: service.name });
    const [only] = pathways;
    if (!only) onChoose({ service });
    else if (pathways.length === 1 && !only.triageHubs?.length) onChoose({ service, pathway: only });
    else setIsOpen(!isOpen);
  };

  // aria-expanded and aria-controls are left out for a service without pathways, because its
  // button unfolds nothing.
  return (
    <li className={classes.card}>
      <button
        type="button"
        className={classNames(classes.choice, classes.header)}
        disabled={!isEnabled}
        aria-expanded={pathways.length > 0 ? isOpen : undefined}
        aria-controls={pathways.length > 0 ? pathwaysId : undefined}
        onClick={press}
      >
        <SpecialityIcon service={service} />
        <span className={classes.about}>
          <span className={classes.name}>{service.name}</span>
          {contactLines(service).map(({ kind, label, text }) => (
            <span
              key={kind}
              className={classNames(classes.contact, kind === "calls" && callsForOthers && classes.forOthers)}
            >
              <b>{label}</b>
              {text}
            </span>
          ))}
        </span>
        {pathways.length > 0 && <Caret isOpen={isOpen} />}
      </button>
      {!isUsable && <div className={classes.badge}>Service only available to GPs</div>}
      {callsForOthers && <div className={classes.badge}>Calls only available to GPs</div>}
      {isOpen && pathways.length > 0 && (
        <Pathways id={pathwaysId} service={service} pathways={pathways} isEnabled={isEnabled} onChoose={onChoose} />
      )}
    </li>
  );
}

type PathwaysProps = {
  id: string;
  service: ServiceOffer;
  pathways: PathwayOffer[];
  /**
   * A card with openByDefault shows its rows even while it is disabled, so the rows have to be
   * disabled as well.
   */
  isEnabled: boolean;
  onChoose: (choice: Choice) => void;
};

function Pathways({ id, service, pathways, isEnabled, onChoose }: PathwaysProps): ReactElement {
  // The pathway whose triage hubs are shown, or null. A single id means that no two pathways are
  // unfolded at once.
  const [openId, setOpenId] = useState<Id | null>(null);

  // A pathway with triage hubs is no choice by itself here; the hub has to be pressed. One without
  // any, be it null or an empty list, is chosen directly.
  const press = (pathway: PathwayOffer): void => {
    trackEvent("Select Pathway", { pathwayName: pathway.name });
    if (pathway.triageHubs?.length) setOpenId(openId === null ? pathway.id : null);
    else onChoose({ service, pathway });
  };
  // Reports all three levels, so the receiver needn't look up which pathway the hub belongs to.
  const pressHub = (pathway: PathwayOffer, triageHub: TriageHubOffer): void => {
    trackEvent("Select TriageHub", { triageHubName: triageHub.name });
    onChoose({ service, pathway, triageHub });
  };

  return (
    <ul id={id} className={classes.pathways}>
      {pathways.map((pathway) => {
        const triageHubs = pathway.triageHubs ?? [];
        const isOpen = openId === pathway.id;
        return (
          <li key={pathway.id}>
            <Row
              disabled={!isEnabled}
              expanded={triageHubs.length > 0 ? isOpen : undefined}
              signs={pathway.urgent && <UrgentSign />}
              onPress={() => press(pathway)}
            >
              {pathway.name}
            </Row>
            {isOpen && (
              <ul className={classes.triageHubs}>
                {triageHubs.map((triageHub) => (
                  <li key={triageHub.id}>
                    <Row
                      disabled={!isEnabled}
                      signs={
                        <>
                          {triageHub.urgent && <UrgentSign />}
                          <DescriptionSign triageHub={triageHub} />
                        </>
                      }
                      onPress={() => pressHub(pathway, triageHub)}
                    >
                      {triageHub.name}
                    </Row>
                  </li>
                ))}
              </ul>
            )}
          </li>
        );
      })}
    </ul>
  );
}

type RowProps = {
  disabled: boolean;
  /**
   * Left undefined for a row that unfolds nothing, which omits aria-expanded. False is different:
   * it announces a row that is folded shut.
   */
  expanded?: boolean;
  /**
   * Shown beside the button, not inside it, since the signs are buttons themselves and HTML
   * doesn't allow one within another.
   */
  signs: ReactNode;
  onPress: () => void;
  children: ReactNode;
};

function Row({ disabled, expanded, signs, onPress, children }: RowProps): ReactElement {
  return (
    <div className={classes.row}>
      <button type="button" className={classes.choice} disabled={disabled} aria-expanded={expanded} onClick={onPress}>
        {children}
        {expanded && <Caret isOpen />}
      </button>
      {signs}
    </div>
  );
}

/**
 * Hidden from screen readers, because the button around it already tells its state through
 * aria-expanded.
 */
function Caret({ isOpen }: { isOpen: boolean }): ReactElement {
  return <i className={`fa fa-caret-${isOpen ? "down" : "right"} ${classes.caret}`} aria-hidden="true" />;
}

/**
 * A button without an action, so that the keyboard can focus it and bring up the tooltip. The
 * label gives the same words to screen readers.
 */
function UrgentSign(): ReactElement {
  const meaning = "Cases sent here will be marked as urgent.";
  return (
    <CustomTooltip title={meaning} trigger={["hover", "focus"]}>
      <button type="button" className={`fa fa-exclamation-triangle ${classes.urgent}`} aria-label={meaning} />
    </CustomTooltip>
  );
}

/**
 * Decides only whether anything is left to read once the tags are gone. A paragraph that holds a
 * single blank becomes "" and counts as empty.
 */
const hasText = (stored: string): boolean => stored.replace(/<[^>]*>/g, "").trim() !== "";

function DescriptionSign({ triageHub: { name, description } }: { triageHub: TriageHubOffer }): ReactElement | null {
  // Stored descriptions may consist of empty tags, which would give a sign with a blank tooltip.
  if (!description || !hasText(description)) return null;
  return (
    <CustomTooltip
      title={<Html message={cleanHtml(description)} onClick={openLinkOutside} />}
      trigger={["hover", "focus"]}
    >
      <button type="button" className={`fa fa-info-circle ${classes.information}`} aria-label={`About ${name}`} />
    </CustomTooltip>
  );
}
