#include "game/promotion/client/DataHostingConfig.h"
#include "engine/core/TypeBuilder.h"

void DataHostingConfig::FileInfo::Describe(TypeBuilder<FileInfo>& type) {
    type.Name("Game", "DataHostingConfig+FileInfo");
    type.Field("Key", &FileInfo::Key);
    type.Field("Hash", &FileInfo::Hash);
}
template struct Registered<DataHostingConfig::FileInfo>;

void DataHostingConfig::Describe(TypeBuilder<DataHostingConfig>& type) {
    type.Name("Game", "DataHostingConfig");
    type.Field("BaseUrl", &DataHostingConfig::BaseUrl);
    type.Field("FileInfos", &DataHostingConfig::FileInfos);
}
template struct Registered<DataHostingConfig>;
