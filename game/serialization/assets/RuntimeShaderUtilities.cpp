#include "game/serialization/assets/RuntimeShaderUtilities.h"
#include <optional>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "game/serialization/containers/StrippedDictionary.h"

static std::optional<StrippedDictionary<std::string, ShaderData>> shadersByName;

void RuntimeShaderUtilities::Setup() {
    shadersByName.emplace();
    auto table = Assets::Load<RuntimeShaderUtilities>("RuntimeShaderUtilities");
    if (!table) return Log::Error("There is no RuntimeShaderUtilities in resources!");
    for (const ShaderData& data : table->ShaderDatas)
        if (!data.ShaderName.empty()) shadersByName->Add(data.ShaderName, data);
}

const ShaderData* RuntimeShaderUtilities::GetData(const std::string& shader) {
    if (!shadersByName) Log::Try(Setup);
    return shadersByName->Find(shader);
}

void Describe(TypeBuilder<ShaderData>& type) {
    type.Name("Game", "DiruDorirurozu.ShaderData");
    type.Field("ShaderName", &ShaderData::ShaderName);
    type.Field("Propertys", &ShaderData::Propertys);
    type.Field("PropertysTypes", &ShaderData::PropertysTypes);
}

void RuntimeShaderUtilities::Describe(TypeBuilder<RuntimeShaderUtilities>& type) {
    type.Name("Game", "DiruDorirurozu.RuntimeShaderUtilities");
    type.Base<Asset>();
    type.Field("ShaderDatas", &RuntimeShaderUtilities::ShaderDatas);
}

template struct Registered<ShaderData>;
template struct Registered<RuntimeShaderUtilities>;
