#include "game/characters/pets/PetVisualData.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/poses/Pose.h"
#include "game/kit/Objects.h"

void PetVisualData::OpenEyes() {
    Kit::Enable(eyesCloseRenderer, false);
    Kit::Enable(eyesOpenRenderer, true);
}

void PetVisualData::CloseEyes() {
    Kit::Enable(eyesCloseRenderer, true);
    Kit::Enable(eyesOpenRenderer, false);
}

bool PetVisualData::AreEyesOpen() const { return eyesOpenRenderer && eyesOpenRenderer->IsEnabled(); }

void PetVisualData::ChangeToStand() { ShowBody(standSprites, "Less StandSprites found than BodyRenderers"); }
void PetVisualData::ChangeToSit() { ShowBody(sitSprites, "Less SitSprites found than BodyRenderers"); }

void PetVisualData::ShowBody(const std::vector<Ref<Sprite>>& sprites, const char* complaint) {
    for (size_t layer = 0; layer < bodyRenderers.size(); ++layer) {
        SpriteRenderer& renderer = *bodyRenderers[layer];
        renderer.Owner().SetActive(true);
        if (layer < sprites.size()) renderer.sprite = sprites[layer];
        else Log::Error(complaint, &renderer);
    }
    OpenEyes();
}

void PetVisualData::Describe(TypeBuilder<PetVisualData>& type) {
    using Self = PetVisualData;
    type.Name("Game", "Zandrel.Extensions.ZDEPetController+PetVisualData");
    type.Field("standSprites", &Self::standSprites);
    type.Field("sitSprites", &Self::sitSprites);
    type.Field("bodyTransform", &Self::bodyTransform).Mark(PostitionSaveAttribute);
    type.Field("headTransform", &Self::headTransform).Mark(PostitionSaveAttribute);
    type.Field("bodyRenderers", &Self::bodyRenderers);
    type.Field("headRenderers", &Self::headRenderers);
    type.Field("rightShoe", &Self::rightShoe).Mark(PostitionSaveAttribute);
    type.Field("leftShoe", &Self::leftShoe).Mark(PostitionSaveAttribute);
    type.Field("eyesCloseRenderer", &Self::eyesCloseRenderer);
    type.Field("eyesOpenRenderer", &Self::eyesOpenRenderer);
}
template struct Registered<PetVisualData>;
