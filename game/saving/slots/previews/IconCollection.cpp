#include "game/saving/slots/previews/IconCollection.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

Ref<Sprite> IconCollection::FirstOrNull() const { return _iconEntries.empty() ? nullptr : _iconEntries.front().Icon; }

IconCollection::IconEntry IconCollection::FindOrFirst(const std::string& key) const {
    IconEntry entry;
    return TryFind(key, entry) || _iconEntries.empty() ? entry : _iconEntries.front();
}

bool IconCollection::TryFind(const std::string& key, IconEntry& entry) const {
    auto found = std::ranges::find(_iconEntries, key, &IconEntry::Key);
    entry = found == _iconEntries.end() ? IconEntry() : *found;
    return found != _iconEntries.end();
}

void IconCollection::IconEntry::Describe(TypeBuilder<IconEntry>& type) {
    type.Name("Game", "SaveSystem.UI.IconCollection+IconEntry");
    type.Field("Key", &IconEntry::Key);
    type.Field("Icon", &IconEntry::Icon);
}
template struct Registered<IconCollection::IconEntry>;

void IconCollection::Describe(TypeBuilder<IconCollection>& type) {
    type.Name("Game", "SaveSystem.UI.IconCollection");
    type.Base<Asset>();
    type.Field("_iconEntries", &IconCollection::_iconEntries);
}
template struct Registered<IconCollection>;
