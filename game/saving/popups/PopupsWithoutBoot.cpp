#include "game/saving/popups/PopupsWithoutBoot.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/saving/popups/UICanvasMainScene.h"

void PopupsWithoutBoot::Start() {
    if (!UICanvasMainScene::Instance) Copy(*popups).name = popups->name;
}

void PopupsWithoutBoot::Describe(TypeBuilder<PopupsWithoutBoot>& type) {
    type.Name("Game", "PopupsWithoutBoot");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("popups", &PopupsWithoutBoot::popups);
}
template struct Registered<PopupsWithoutBoot>;
