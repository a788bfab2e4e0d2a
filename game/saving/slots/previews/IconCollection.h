#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// The pictures that a child can choose for its slot. Slots store the key; the first picture is the default.
class IconCollection : public Asset {
public:
    struct IconEntry {
        std::string Key;
        Ref<Sprite> Icon;

        static void Describe(TypeBuilder<IconEntry>& type);
    };

    const std::vector<IconEntry>& Entries() const { return _iconEntries; }
    Ref<Sprite> FirstOrNull() const;
    IconEntry FindOrFirst(const std::string& key) const;  // what a profile with that key shows
    bool TryFind(const std::string& key, IconEntry& entry) const;

private:
    std::vector<IconEntry> _iconEntries;

    static void Describe(TypeBuilder<IconCollection>& type);
    friend TypeAccess;
};
