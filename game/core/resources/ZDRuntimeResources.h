#pragma once
#include <string>
#include <unordered_map>
#include <vector>
#include "game/core/world/ManagerSingleton.h"

/// A table of assets by number. The rooms do not use it: they have slots, see RuntimeResourceBase.
class ZDRuntimeResources : public ManagerSingleton<ZDRuntimeResources> {
public:
    struct ResourceEntry {
        std::string originalFile, currentFile, fileName;

        static void Describe(TypeBuilder<ResourceEntry>& type);
    };

    std::vector<ResourceEntry> entrys;

    int Order() const override { return 10; }
    Ref<Object> LoadFromID(uint32_t id, const Type& type);
    bool Unload(Object* object);

private:
    std::unordered_map<uint32_t, std::string> entrysTable;

    static void Describe(TypeBuilder<ZDRuntimeResources>& type);
    friend TypeAccess;
};
