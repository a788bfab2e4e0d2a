#include "game/fairy/store/ZDCChangeAnimal.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

void ZDCChangeAnimal::Start() { animalSprite = animal ? animal->Below<SpriteRenderer>() : nullptr; }

void ZDCChangeAnimal::Describe(TypeBuilder<ZDCChangeAnimal>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCChangeAnimal");
    type.Base<ZDInteractive>();
    type.Field("animal", &ZDCChangeAnimal::animal);
    type.Field("animalSprite", &ZDCChangeAnimal::animalSprite);
}
template struct Registered<ZDCChangeAnimal>;
