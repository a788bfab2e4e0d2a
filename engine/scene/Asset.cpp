#include "engine/scene/Asset.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Asset::Describe(TypeBuilder<Asset>& type) {
    type.Name("Engine", "Asset");
    type.Base<Object>();
    type.Field("name", &Asset::name);
}

}

template struct Registered<engine::Asset>;
