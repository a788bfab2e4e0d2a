#pragma once
#include "game/menus/stores/ITorvaneStoreHelper.h"
#include "game/menus/stores/StoreListing.h"

/// The store helper of a `TorvaneButton`.
class TorvaneStoreHelper : public StoreListing, public ITorvaneStoreHelper {
public:
    void OpenStoreLink() override;
    bool IsTorvaneGameInstalled() override { return IsInstalled(); }
    void OpenTorvaneGame() override { Launch(); }
    bool ShouldUsed() override { return edition == ThisBuild; }
    std::string ApplicationIdentifier() override { return Identifier(); }

private:
    static void Describe(TypeBuilder<TorvaneStoreHelper>& type);
    friend TypeAccess;
};
