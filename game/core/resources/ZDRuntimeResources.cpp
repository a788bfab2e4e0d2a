#include "game/core/resources/ZDRuntimeResources.h"
#include <charconv>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"

Ref<Object> ZDRuntimeResources::LoadFromID(uint32_t id, const Type& type) {
    if (entrysTable.size() != entrys.size()) {
        entrysTable.clear();
        for (const ResourceEntry& entry : entrys) {
            uint32_t number = 0;
            const char* end = entry.fileName.data() + entry.fileName.size();
            if (std::from_chars(entry.fileName.data(), end, number).ptr != end)
                throw std::invalid_argument("No number: " + entry.fileName);
            entrysTable.emplace(number, entry.fileName);
        }
    }
    auto entry = entrysTable.find(id);
    return entry == entrysTable.end() ? nullptr : Ref<Object>(Assets::Load(entry->second, type));
}

bool ZDRuntimeResources::Unload(Object* object) {
    Destroy(object);
    return true;
}

void ZDRuntimeResources::ResourceEntry::Describe(TypeBuilder<ResourceEntry>& type) {
    type.Name("Game", "Zandrel.Custom.ZDRuntimeResources+ResourceEntry");
    type.Field("originalFile", &ResourceEntry::originalFile);
    type.Field("currentFile", &ResourceEntry::currentFile);
    type.Field("fileName", &ResourceEntry::fileName);
}
template struct Registered<ZDRuntimeResources::ResourceEntry>;

void ZDRuntimeResources::Describe(TypeBuilder<ZDRuntimeResources>& type) {
    type.Name("Game", "Zandrel.Custom.ZDRuntimeResources");
    type.Base<Asset, IManager>();
    type.Field("entrys", &ZDRuntimeResources::entrys);
}
template struct Registered<ZDRuntimeResources>;
