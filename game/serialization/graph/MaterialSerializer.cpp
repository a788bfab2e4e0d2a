#include "game/serialization/graph/MaterialSerializer.h"
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/assets/RuntimeShaderUtilities.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

// The records below are file format, their names too.

struct ColorProperty {
    int32_t NameID = 0;
    Color Value;
};
struct FloatProperty {
    int32_t NameID = 0;
    float Value = 0;
};
struct TextureProperty {
    int32_t NameID = 0;
    Ref<Texture> Value;
    Vec2 Offset, Scale;
};

/// Everything about a material that can be stored.
struct MaterialSurrogate {
    std::vector<ColorProperty> colorProperties;
    std::vector<FloatProperty> floatProperties;
    std::vector<TextureProperty> textureProperties;
    std::vector<std::string> keywords;
    std::vector<uint8_t> enabledKeywords;
    int32_t renderQueue = 0;
    bool enableInstancing = false;
    std::string shaderName, name;

    MaterialSurrogate() = default;
    explicit MaterialSurrogate(const Material& material);
    Material* GetMaterial() const;  // null when there is no such shader

private:
    void AddProperties(const Material& material, const ShaderData& shader);
    void AddKeywords(const Material& material);
};

static void Describe(TypeBuilder<ColorProperty>& type) {
    type.Name("Game", "DiruDorirurozu.ColorProperty");
    type.Field("NameID", &ColorProperty::NameID);
    type.Field("Value", &ColorProperty::Value);
}
static void Describe(TypeBuilder<FloatProperty>& type) {
    type.Name("Game", "DiruDorirurozu.FloatProperty");
    type.Field("NameID", &FloatProperty::NameID);
    type.Field("Value", &FloatProperty::Value);
}
static void Describe(TypeBuilder<TextureProperty>& type) {
    type.Name("Game", "DiruDorirurozu.TextureProperty");
    type.Field("NameID", &TextureProperty::NameID);
    type.Field("Value", &TextureProperty::Value);
    type.Field("Offset", &TextureProperty::Offset);
    type.Field("Scale", &TextureProperty::Scale);
}
static void Describe(TypeBuilder<MaterialSurrogate>& type) {
    type.Name("Game", "DiruDorirurozu.MaterialSurrogate");
    type.Field("_colorProperties", &MaterialSurrogate::colorProperties);
    type.Field("_floatProperties", &MaterialSurrogate::floatProperties);
    type.Field("_textureProperties", &MaterialSurrogate::textureProperties);
    type.Field("_keywords", &MaterialSurrogate::keywords);
    type.Field("_enabledKeywords", &MaterialSurrogate::enabledKeywords);
    type.Field("_renderQueue", &MaterialSurrogate::renderQueue);
    type.Field("_enableInstancing", &MaterialSurrogate::enableInstancing);
    type.Field("_shaderName", &MaterialSurrogate::shaderName);
    type.Field("_name", &MaterialSurrogate::name);
}

MaterialSurrogate::MaterialSurrogate(const Material& material) {
    const ShaderData* shader = RuntimeShaderUtilities::GetData(material.Shader());
    if (!shader) {
        Log::Warning("RuntimeShaderUtilities does not list the shader " + material.Shader(), &material);
        return;
    }
    AddProperties(material, *shader);
    AddKeywords(material);
    renderQueue = material.renderQueue;
    enableInstancing = material.instancing;
    shaderName = material.Shader();
    name = material.name;
}

void MaterialSurrogate::AddProperties(const Material& material, const ShaderData& shader) {
    for (size_t i = 0; i < shader.Propertys.size(); ++i) {
        const int32_t property = shader.Propertys[i];
        if (!material.Has(property)) continue;
        switch (shader.PropertysTypes.at(i)) {
        case ShaderData::Colour:
        case ShaderData::Vector: colorProperties.push_back({property, material.GetColor(property)}); break;
        case ShaderData::Float:
        case ShaderData::Range: floatProperties.push_back({property, material.GetFloat(property)}); break;
        case ShaderData::Picture: {
            MaterialTexture texture = material.GetTexture(property);
            textureProperties.push_back({property, texture.texture, texture.offset, texture.scale});
            break;
        }
        default: throw std::logic_error(shader.ShaderName + " has a property of an unknown type");
        }
    }
}

void MaterialSurrogate::AddKeywords(const Material& material) {
    for (const MaterialKeyword& keyword : material.keywords) {
        keywords.push_back(keyword.name);
        enabledKeywords.push_back(keyword.enabled);
    }
}

Material* MaterialSurrogate::GetMaterial() const {
    Material* material = shaderName.empty() ? nullptr : Material::Create(shaderName);
    if (!material) return nullptr;
    material->name = name;
    for (const ColorProperty& color : colorProperties) material->SetColor(color.NameID, color.Value);
    for (const FloatProperty& number : floatProperties) material->SetFloat(number.NameID, number.Value);
    for (const TextureProperty& texture : textureProperties)
        material->SetTexture(texture.NameID, {texture.Value, texture.Offset, texture.Scale});
    for (size_t i = 0; i < keywords.size(); ++i)
        material->keywords.push_back({keywords[i], i < enabledKeywords.size() && enabledKeywords[i] == 1});
    material->renderQueue = renderQueue;
    material->instancing = enableInstancing;
    return material;
}

void MaterialSerializer::Write(Object& object, SerializationTree& graph, bool) {
    graph.Output().WriteInt(graph.Assets().GetUniqueIdForAsset(object));
    serializer.Serialize(graph.Output(), MaterialSurrogate(static_cast<Material&>(object)), &graph);
}

Object* MaterialSerializer::Create(DeserializationTree& graph) {
    SerializerInput& input = graph.Input();
    int32_t identifier = input.ReadInt();
    if (Object* local = graph.Assets().GetCachedLocalAsset(identifier)) {
        input.Skip(input.Left());
        return local;
    }
    MaterialSurrogate surrogate;
    serializer.TryDeserialize(input, surrogate, &graph);
    input.Skip(input.Left());
    Material* material = surrogate.GetMaterial();
    if (material) graph.Assets().CacheObject(*material, identifier);
    return material;
}

template struct Registered<ColorProperty>;
template struct Registered<FloatProperty>;
template struct Registered<TextureProperty>;
template struct Registered<MaterialSurrogate>;
