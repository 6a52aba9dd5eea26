/*
 * Supplies the buttons that add nodes to the service's tree or delete them. A service can get a
 * new pathway, a pathway can get a hub or be deleted, and a hub can be deleted; the service has no
 * delete button here. Each exported row builds its own actions and leaves drawing and dispatching
 * to EntityButtonRow.
 */
import { Button, Space } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "../../../common/records/services/ServiceRecord";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";

const { CreateNewPathway, CreateNewTriageHub, DeletePathway, DeleteTriageHub } = ServiceActions.Actions;

type ServiceExtraProps = { service: Persistent<ServiceRecord>; dispatch: Dispatch };
type PathwayExtraProps = ServiceExtraProps & { pathway: Persistent<PathwayRecord> };
/**
 * The props grow with depth: each level adds its node to those above, so a hub's action also
 * receives the pathway and the service it belongs to.
 */
type TriageHubExtraProps = PathwayExtraProps & { triageHub: Persistent<TriageHubRecord> };

/**
 * The action is built at render time with the nodes of that render, and dispatched on a press. The
 * text doubles as the React key, so it must differ within a row.
 */
type ExtraButton = { icon: "add" | "delete"; text: string; action: DeferredAction<unknown> };

/** What changes the shape of the service's tree around one node. */
function EntityButtonRow({ buttons, dispatch }: { buttons: ExtraButton[]; dispatch: Dispatch }): ReactElement {
  return (
    <Space.Compact>
      {buttons.map(({ icon, text, action }) => (
        <Button key={text} icon={<MaterialIcon name={icon} />} onClick={() => dispatch(action)}>
          {text}
        </Button>
      ))}
    </Space.Compact>
  );
}

export function ServiceExtra({ service, dispatch }: ServiceExtraProps): ReactElement {
  const create: ExtraButton = { icon: "add", text: "New Pathway", action: CreateNewPathway({ service }) };
  return <EntityButtonRow buttons={[create]} dispatch={dispatch} />;
}

/**
 * With dispatch taken out, nodes holds the service and the pathway, and both actions get them as
 * one object.
 */
export function PathwayExtra({ dispatch, ...nodes }: PathwayExtraProps): ReactElement {
  const buttons: ExtraButton[] = [
    { icon: "add", text: "New Triage Hub", action: CreateNewTriageHub(nodes) },
    { icon: "delete", text: "Delete", action: DeletePathway(nodes) },
  ];
  return <EntityButtonRow buttons={buttons} dispatch={dispatch} />;
}

export function TriageHubExtra({ dispatch, ...nodes }: TriageHubExtraProps): ReactElement {
  const remove: ExtraButton = { icon: "delete", text: "Delete", action: DeleteTriageHub(nodes) };
  return <EntityButtonRow buttons={[remove]} dispatch={dispatch} />;
}
