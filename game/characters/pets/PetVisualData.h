#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

/// The pictures of a pet. Body and head are drawn in layers: 0 is the coat, 1 the pattern on it.
struct PetVisualData {
    std::vector<Ref<Sprite>> standSprites, sitSprites;  // one for each body renderer
    Ref<Transform> bodyTransform, headTransform;
    std::vector<Ref<SpriteRenderer>> bodyRenderers, headRenderers;
    Ref<SpriteRenderer> rightShoe, leftShoe;
    Ref<SpriteRenderer> eyesCloseRenderer, eyesOpenRenderer;

    void OpenEyes();
    void CloseEyes();
    bool AreEyesOpen() const;
    void ChangeToStand();  // opens the eyes
    void ChangeToSit();    // opens the eyes

    static void Describe(TypeBuilder<PetVisualData>& type);

private:
    void ShowBody(const std::vector<Ref<Sprite>>& sprites, const char* complaint);
};
