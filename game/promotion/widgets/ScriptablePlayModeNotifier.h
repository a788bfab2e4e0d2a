#pragma once
#include "game/core/Engine.h"

/// For assets that want to know when play begins and ends.
struct IWantPlayModeEnableDisable {
    virtual void PlayModeEnable() = 0;
    virtual void PlayModeDisable() = 0;

protected:
    ~IWantPlayModeEnableDisable() = default;
};

/// The game is always playing, so an asset is told at once.
namespace ScriptablePlayModeNotifier {
inline void Add(IWantPlayModeEnableDisable& item) { item.PlayModeEnable(); }
inline void Remove(IWantPlayModeEnableDisable& item) { item.PlayModeDisable(); }
}
