#pragma once
#include <string>
#include "game/core/Engine.h"

/// Reaches the app behind an entry of the map. An entry carries one for each store that the game is sold in.
struct IVelmiraMapStoreHelper {
    virtual void OpenStoreLink() = 0;
    virtual bool IsMapGameInstalled() = 0;
    virtual void OpenMapGame() = 0;
    virtual void UpdateMap() {}                  // when the map is shown and the app is missing
    virtual bool ShouldUsed() { return false; }  // it serves this build
    virtual std::string ApplicationIdentifier() = 0;

protected:
    ~IVelmiraMapStoreHelper() = default;
};
void Describe(TypeBuilder<IVelmiraMapStoreHelper>& type);
