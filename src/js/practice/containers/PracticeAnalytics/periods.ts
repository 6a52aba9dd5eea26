export * from "../../../common/utils/periods";
