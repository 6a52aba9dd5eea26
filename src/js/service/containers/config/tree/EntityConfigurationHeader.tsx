import type { ReactElement, ReactNode } from "react";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import { PathwayExtra, ServiceExtra, TriageHubExtra } from "../EntityButtonRow";
import type { NodeProps } from "../settings/NodeProps";
import classes from "./EntityConfigurationHeader.module.css";

type EntityConfigurationHeaderProps = NodeProps & {
  /** The node's settings. */
  footer: ReactNode;
};

/** Which node is edited, and what can be done with it as a whole. */
export function EntityConfigurationHeader(props: EntityConfigurationHeaderProps): ReactElement {
  const { isService, isTriageHub, service, selected, selectedKey, dispatch, footer } = props;
  const pathway = service.get("pathways")?.get(Number(selectedKey[2]));
  const triageHub = isTriageHub && pathway?.get("triageHubs")?.get(Number(selectedKey[4]));
  return (
    <>
      <header className={classes.header}>
        {/* Its buttons go with the node that they create or delete something at. */}
        <ScreenHeading key={`${selectedKey.length} ${selected.get("id")}`} level="h2" className={classes.name}>
          {selected.get("name")}
        </ScreenHeading>
        {isService && <ServiceExtra service={service} dispatch={dispatch} />}
        {pathway && !isTriageHub && <PathwayExtra service={service} pathway={pathway} dispatch={dispatch} />}
        {pathway && triageHub && (
          <TriageHubExtra service={service} pathway={pathway} triageHub={triageHub} dispatch={dispatch} />
        )}
      </header>
      {footer}
    </>
  );
}
