#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

WeakObjectDatabase<ObjectUniqueTag>& ObjectUniqueTag::Database() {
    static auto* database = new WeakObjectDatabase<ObjectUniqueTag>;  // never freed: it must outlast every tag
    return *database;
}

void ObjectUniqueTag::SetIsUnlocked(bool value) {
    if (_isUnlocked == value) return;
    _isUnlocked = value;
    Log::Try([&] { OnUnlockedStatusChanged.SafeInvoke(value); }, this);
}

void ObjectUniqueTag::Describe(TypeBuilder<ObjectUniqueTag>& type) {
    type.Name("Game", "ObjectUniqueTag");
    type.Base<ScriptableObjectWithID>();
    type.Field("_isUnlocked", &ObjectUniqueTag::_isUnlocked);
    type.Event("OnUnlockedStatusChanged", &ObjectUniqueTag::OnUnlockedStatusChanged);
    type.Method("SetIsUnlocked", &ObjectUniqueTag::SetIsUnlocked);
}
template struct Registered<ObjectUniqueTag>;
