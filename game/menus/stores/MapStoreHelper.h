#pragma once
#include "game/menus/stores/IVelmiraMapStoreHelper.h"
#include "game/menus/stores/StoreListing.h"

/// The store helper of an entry of the map.
class MapStoreHelper : public StoreListing, public IVelmiraMapStoreHelper {
public:
    void OpenStoreLink() override { OpenPage(); }
    bool IsMapGameInstalled() override { return IsInstalled(); }
    void OpenMapGame() override { Launch(); }
    bool ShouldUsed() override { return edition == ThisBuild; }
    std::string ApplicationIdentifier() override { return Identifier(); }

private:
    static void Describe(TypeBuilder<MapStoreHelper>& type);
    friend TypeAccess;
};
