#include "game/menus/handover/ZDCMiddleSceneBackground.h"
#include <algorithm>
#include <array>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"

void ZDCMiddleSceneBackground::Start() {
    constexpr std::array places{"Runic", "GemCrafting", "1_Castle", "2_Village", "3_Wizard", "4_Fairy"};
    std::string noted = Settings::GetText("FROM_SCENE");
    auto place = std::ranges::find_if(places, [&](const char* name) { return noted.find(name) != noted.npos; });
    if (place != places.end())
        Owner().Get<SpriteRenderer>()->sprite = _gameBackgroundSprites.at(static_cast<size_t>(place - places.begin()));
}

void ZDCMiddleSceneBackground::Describe(TypeBuilder<ZDCMiddleSceneBackground>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCMiddleSceneBackground");
    type.Base<ZDBehaviour>();
    type.Field("_gameBackgroundSprites", &ZDCMiddleSceneBackground::_gameBackgroundSprites);
}
template struct Registered<ZDCMiddleSceneBackground>;
