#include "engine/render/Material.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"

namespace engine {

// The numbers are stored in saves: add at the end, change none.
enum MaterialProperty { NoProperty, ColorProperty, PictureProperty, TintColorProperty, CutoffProperty };
static const struct {
    std::string_view name;
    MaterialProperty number;
} materialProperties[] = {
    {"_Color", ColorProperty},
    {"_MainTex", PictureProperty},
    {"_TintColor", TintColorProperty},
    {"_Cutoff", CutoffProperty},
};

static const struct {
    std::string name;
    Blend blend;
    MaterialProperty tint;
} shaders[] = {
    {"Sprites/Default", Blend::Cover, ColorProperty},
    {"Hidden/AtlasShader", Blend::Replace, NoProperty},
    {"Particles/~Additive-Multiply", Blend::Add, TintColorProperty},
    {"Particles/Multiply (Double)", Blend::Light, NoProperty},
};

static int FindShader(std::string_view name) {
    for (int i = 0; i < static_cast<int>(std::size(shaders)); ++i)
        if (shaders[i].name == name) return i;
    return -1;
}

Material* Material::Create(std::string_view shader) {
    int found = FindShader(shader);
    if (found < 0) return nullptr;
    auto& material = static_cast<Material&>(Assets::Create(TypeOf<Material>()));
    material.shader = found;
    Assets::Finish(material);
    return &material;
}

Material* Material::Copy() const {
    Material* copy = Create(Shader());
    copy->name = name;
    copy->keywords = keywords;
    copy->renderQueue = renderQueue;
    copy->instancing = instancing;
    copy->tint = tint;
    copy->picture = picture;
    copy->floats = floats;
    return copy;
}

int Material::Property(std::string_view name) {
    for (auto& property : materialProperties)
        if (property.name == name) return property.number;
    return NoProperty;
}

const std::string& Material::Shader() const { return shaders[shader].name; }
engine::Blend Material::Blend() const { return shaders[shader].blend; }

void Material::SetShader(std::string name) {
    int found = FindShader(name);
    if (found < 0) Log::Error("There is no shader \"" + name + "\"", this);
    else shader = found;
}

static bool IsTint(int shader, int property) { return property != NoProperty && property == shaders[shader].tint; }

bool Material::Has(int property) const {
    return property == PictureProperty || IsTint(shader, property) || floats.contains(property);
}

Color Material::GetColor(int property) const { return IsTint(shader, property) ? tint : Color(); }
void Material::SetColor(int property, const Color& color) {
    if (IsTint(shader, property)) tint = color;
}

float Material::GetFloat(int property) const { return floats.contains(property) ? floats.at(property) : 0; }
void Material::SetFloat(int property, float value) {
    if (property == CutoffProperty) floats[property] = value;
}

MaterialTexture Material::GetTexture(int property) const {
    return property == PictureProperty ? picture : MaterialTexture();
}
void Material::SetTexture(int property, const MaterialTexture& texture) {
    if (property == PictureProperty) picture = texture;
}

void Material::Describe(TypeBuilder<Material>& type) {
    type.Name("Engine", "Material");
    type.Base<Asset>();
    type.Property("shader", &Material::Shader, &Material::SetShader);
    type.Property("color", &Material::Tint, &Material::SetTint);
    type.Property("texture", &Material::PictureTexture, &Material::SetPictureTexture);
}

}

template struct Registered<engine::Material>;
