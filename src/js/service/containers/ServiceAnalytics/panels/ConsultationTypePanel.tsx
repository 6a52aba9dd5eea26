/*
 * Draws the number of cases by type, with a button for each type that puts it into the chart or
 * takes it out. The user's choice is stored together with the figures it was made for, and counts
 * only as long as those same figures are passed in. New figures thus bring back the default, the
 * types that have cases, without an effect that resets the state.
 */
import { memo, useState } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { CategoryChart } from "../../../../common/components/figures/charts";
import { type ConsultationType, TYPE_LABELS } from "../caseTypes";
import { ChoiceButton, StyledButtonGroup } from "../StyledButtonGroup";
import { type ConsultationCounts, countOf } from "./figures";

type ConsultationTypePanelProps = {
  title: string;
  collapsible?: boolean;
  /** What is counted. */
  label: string;
  /** Those that the organisation can have. */
  types: readonly ConsultationType[];
  analytics: ConsultationCounts;
};

/** Cases by type; each type can be taken out of the chart until the next figures come. */
export const ConsultationTypePanel = memo(function ConsultationTypePanel(props: ConsultationTypePanelProps) {
  const { title, collapsible, label, types, analytics } = props;
  const [choice, setChoice] = useState<{ analytics: ConsultationCounts; types: readonly ConsultationType[] }>();
  // Compared by identity: an equal but newly built analytics object ends the choice, while a
  // render for another reason keeps it.
  const shown = choice?.analytics === analytics ? choice.types : typesWithCases(props);
  const toggle = (type: ConsultationType): void =>
    setChoice({ analytics, types: shown.includes(type) ? shown.filter((one) => one !== type) : [...shown, type] });

  // Filtering the offered types restores their order, since toggle adds a type at the end, and
  // drops a chosen type that is no longer offered.
  const drawn = types.filter((type) => shown.includes(type));
  return (
    <DashboardPanel title={title} collapsible={collapsible}>
      <CategoryChart
        name={label}
        height={350}
        hasTable
        categories={drawn.map((type) => TYPE_LABELS[type])}
        series={[{ name: label, colour: "var(--blue)", values: drawn.map((type) => countOf(analytics, type)) }]}
      />
      <StyledButtonGroup activeColor="var(--blue)" aria-label="Types shown">
        {types.map((type) => (
          <ChoiceButton key={type} active={shown.includes(type)} onClick={() => toggle(type)}>
            {TYPE_LABELS[type]}
          </ChoiceButton>
        ))}
      </StyledButtonGroup>
    </DashboardPanel>
  );
});

/**
 * A type without cases starts out of the chart, but its button can still add it.
 */
const typesWithCases = ({ types, analytics }: ConsultationTypePanelProps): readonly ConsultationType[] =>
  types.filter((type) => countOf(analytics, type) > 0);
