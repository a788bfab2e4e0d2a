#include "game/core/identifiers/ZDIdentifier.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/core/spawners/ZDPoolManager.h"

int32_t ZDIdentifier::Of(const SceneObject& object) {
    Ref<ZDIdentifier> identifier = object.Get<ZDIdentifier>();
    return identifier ? identifier->ID : 0;
}

IdentifierDictionary ZDIdentifier::GetIdentifierDictionary() {
    std::vector<Ref<ZDIdentifier>> all;
    Scenes::All(all, Where::ActiveScene, Inactive::Include);
    IdentifierDictionary found;
    found.reserve(512);
    for (const Ref<ZDIdentifier>& identifier : all)
        if (identifier->ID != 0) found.try_emplace(identifier->ID, identifier);
    return found;
}

bool ZDIdentifier::TrySlowFind(int32_t id, Ref<ZDIdentifier>& result) {
    std::unordered_set<int32_t> wanted{id};
    std::vector<Ref<ZDIdentifier>> found = SlowFind(wanted);
    result = found.empty() ? nullptr : found.front();
    return result;
}

std::vector<Ref<ZDIdentifier>> ZDIdentifier::SlowFind(std::unordered_set<int32_t>& items) {
    std::vector<Ref<ZDIdentifier>> all, found;
    Scenes::All(all, Where::ActiveScene, Inactive::Include);
    for (const Ref<ZDIdentifier>& identifier : all) {
        if (items.empty()) break;
        if (items.erase(identifier->ID)) found.push_back(identifier);
    }
    return found;
}

void ZDIdentifier::Register() {
    Ref<ZDPoolManager> pool = ZDPoolManager::Instance();
    if (_added || !pool) return;
    pool->AddItem(this);
    _added = true;
}

void ZDIdentifier::Wake() { Register(); }

void ZDIdentifier::OnDestroyed() {
    if (!_added) return;
    if (Ref<ZDPoolManager> pool = ZDPoolManager::Instance()) pool->RemoveItem(this);
    _added = false;
}

void ZDIdentifier::Describe(TypeBuilder<ZDIdentifier>& type) {
    type.Name("Game", "Zandrel.Core.ZDIdentifier");
    type.Base<Component>();
    type.Field("ID", &ZDIdentifier::ID);
}
template struct Registered<ZDIdentifier>;
