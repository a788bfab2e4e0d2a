#include "game/toys/playthings/ZDEActionBoard.h"
#include <cmath>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDTurn.h"
#include "game/kit/Sounds.h"

// Saves keep the lid's angle.
void ZDEActionBoard::Start() { isOpen = topSprite && std::abs(ShortestTurn(0, topSprite->Place().Angles().z)) > 1; }

void ZDEActionBoard::OnPressed(Object*, Vec2) {
    isOpen = !isOpen;
    if (topSprite) topSprite->Place().SetAngles({0, 0, isOpen ? -10.5f : 0});
    if (isOpen) Kit::PlaySound(sound);
}

void ZDEActionBoard::Describe(TypeBuilder<ZDEActionBoard>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEActionBoard");
    type.Base<ZDInteractive>();
    type.Field("topSprite", &ZDEActionBoard::topSprite);
    type.Field("sound", &ZDEActionBoard::sound);
}
template struct Registered<ZDEActionBoard>;
