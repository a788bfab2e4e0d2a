#pragma once
#include <string>
#include "game/core/Engine.h"

/// Reaches the app behind a `TorvaneButton`. The button carries one for each store that the game is sold in.
struct ITorvaneStoreHelper {
    virtual void OpenStoreLink() = 0;
    virtual bool IsTorvaneGameInstalled() = 0;
    virtual void OpenTorvaneGame() = 0;
    virtual bool ShouldUsed() { return false; }  // it serves this build
    virtual std::string ApplicationIdentifier() = 0;

protected:
    ~ITorvaneStoreHelper() = default;
};
void Describe(TypeBuilder<ITorvaneStoreHelper>& type);
