#include "game/menus/buttons/ZDGoToCharacterBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "game/core/sharing/ZDSharing.h"

void ZDGoToCharacterBuilder::Wake() {
    if (Fill(button)) button->OnClick.Add(this, &ZDGoToCharacterBuilder::Clicked);
}

// The button stops listening only once the load is under way: after a failure it can be tried again.
void ZDGoToCharacterBuilder::Clicked() {
    ZDSharing::Instance().Save();
    loading = Scenes::Load("CharacterBuilder");
    if (!loading) return Log::Error("Scene not found", this);
    if (button) button->OnClick.Remove(this, &ZDGoToCharacterBuilder::Clicked);
}

void ZDGoToCharacterBuilder::Describe(TypeBuilder<ZDGoToCharacterBuilder>& type) {
    type.Name("Game", "Zandrel.Core.ZDGoToCharacterBuilder");
    type.Base<ZDBehaviour>();
    type.Method("Clicked", &ZDGoToCharacterBuilder::Clicked);
}
template struct Registered<ZDGoToCharacterBuilder>;
