#include "game/menus/gifts/GiftSystemCloseOnUnfocus.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/world/ZDGameManager.h"
#include "game/menus/gifts/GiftSystemPanel.h"

void GiftSystemCloseOnUnfocus::Start() {
    _giftSystem = Owner().Get<GiftSystemPanel>();
    if (auto game = ZDGameManager::Instance()) game->unfocused.Add(this, &GiftSystemCloseOnUnfocus::Close);
}

void GiftSystemCloseOnUnfocus::Close(Object*) { _giftSystem->Hide(); }

void GiftSystemCloseOnUnfocus::Describe(TypeBuilder<GiftSystemCloseOnUnfocus>& type) {
    type.Name("Game", "GiftSystemCloseOnUnfocus");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<GiftSystemCloseOnUnfocus>;
