#include "engine/render/Renderer.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

Material& Renderer::OwnMaterial() {
    if (!ownMaterial || sharedMaterial.Id() != ownMaterial.Id()) {
        ownMaterial = sharedMaterial ? sharedMaterial->Copy() : Material::Create("Sprites/Default");
        sharedMaterial = ownMaterial;
    }
    return *ownMaterial;
}

Box Renderer::WorldBounds() const { return Batch::Measure(*this, Place().World()); }

bool Renderer::IsVisible() const { return IsEnabled() && Owner().IsActiveInHierarchy() && Camera::IsAnyShowing(*this); }

void Renderer::Describe(TypeBuilder<Renderer>& type) {
    type.Name("Engine", "Renderer");
    type.Base<Sortable>();
    type.Field("maskInteraction", &Renderer::maskInteraction);
    type.Field("material", &Renderer::sharedMaterial);
    type.Method("SetEnabled", &Renderer::SetEnabled);
}

static void Describe(TypeBuilder<MaskInteraction>& type) {
    type.Name("Engine", "MaskInteraction");
    type.Choice("None", MaskInteraction::None);
    type.Choice("VisibleInside", MaskInteraction::VisibleInside);
    type.Choice("VisibleOutside", MaskInteraction::VisibleOutside);
}

}

template struct Registered<engine::Renderer>;
template struct Registered<engine::MaskInteraction>;
