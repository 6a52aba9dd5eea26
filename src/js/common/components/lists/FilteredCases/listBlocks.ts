import { styled } from "../../../utils/screen/styled";
import classes from "./listBlocks.module.css";

/** Above a list: a line of class "title", the search field and a line of class "total". */
export const SearchGroup = styled("div", classes.searchGroup);

/** Under the search, the buttons that open a list's filters; one of class "apart" stands at the other end. */
export const FilterRow = styled("div", classes.filterRow);

/** Keeps its height while rows load, so that the page does not jump. */
export const TableContainer = styled("div", classes.tableContainer);

/** A card of two lines: "assistant-label" and "assistant-content". */
export const PopoverContent = styled("div", classes.popover);
