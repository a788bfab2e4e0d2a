#include "game/menus/stores/TorvaneStoreHelper.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

void TorvaneStoreHelper::OpenStoreLink() {
    if (edition == StoreEdition::HuaweiFree) Log::Info("Huawei Free");
    OpenPage();
}

void TorvaneStoreHelper::Describe(TypeBuilder<TorvaneStoreHelper>& type) {
    type.Name("Game", "TorvaneStoreHelper");
    type.Base<StoreListing, ITorvaneStoreHelper>();
}
template struct Registered<TorvaneStoreHelper>;

void Describe(TypeBuilder<ITorvaneStoreHelper>& type) { type.Name("Game", "ITorvaneStoreHelper"); }
